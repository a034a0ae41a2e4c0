namespace Quorvex.Battle;

/// <summary>A skill of a unit, which keeps it under the event that triggers it.</summary>
public sealed class KSUnitSkill : KSSkill
{
    public const int TRIGGER_CD = 0;
    public const int TRIGGER_MOVE = 1;
    public const int TRIGGER_KILLED = 2;
    public const int TRIGGER_FIELD = 3;
    public const int TRIGGER_AREA_CHECK = 4;
    public const int TRIGGER_KILL = 5;
    public const int TRIGGER_ATTACK = 6;
    public const int TRIGGER_PARTNER_DEATH = 7;
    public const int TRIGGER_LINK_AI_DEATH = 8;
    public const int TRIGGER_UNLOAD_RIDE = 9;
    public const int TRIGGER_CANCEL_LINK_AI = 10;

    internal KSUnitSkill(SkillDef def, KSQuorvexAI unit)
        : base(unit.Sim, def, unit, unit.PlayerID, unit.Level, unit.LevelRatio) { }

    internal override void CheckConditionThenCast() => throw new NotImplementedException("G skills");
    internal override void Cast() => throw new NotImplementedException("G skills");

    private protected override KSSkillTriggerCond? CreateSkillTriggerCond() => Def.TriggerCode switch
    {
        TRIGGER_CD => new KSCDSkillCond(),
        TRIGGER_MOVE => new KSMoveSkillCond(),
        TRIGGER_KILLED => new KSKilledSkillCond(),
        TRIGGER_FIELD => new KSFieldTriggerSkillCond(),
        TRIGGER_AREA_CHECK => new KSAreaCheckSkillCond(),
        TRIGGER_KILL => new KSKillSkillCond(),
        TRIGGER_ATTACK => new KSHitSKillCond(),
        TRIGGER_PARTNER_DEATH or TRIGGER_UNLOAD_RIDE => new KSPartnerDeathCond(),
        TRIGGER_LINK_AI_DEATH or TRIGGER_CANCEL_LINK_AI => new KSLinkAiDeathCond(),
        _ => null,
    };
}
