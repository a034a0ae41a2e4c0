/*
 * Ties a skill to its unit, whose player, level and level ratio it takes when built. The base
 * constructor calls CreateSkillTriggerCond, which turns the trigger code into a condition. When
 * that condition holds, CheckConditionThenCast hands the cast to the unit's Skills instead of
 * calling Cast itself.
 */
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

    /// <summary>
    /// Has DoPredict run on the targets before the effects act, or when a straight projectile
    /// leaves for a unit.
    /// </summary>
    private protected override bool Predicts => Def.ScopeType is SKILL_SCOPE.HIT or SKILL_SCOPE.AREA;

    /// <summary>Has the unit cast it, which aims it anew.</summary>
    internal override void CheckConditionThenCast()
    {
        // Once the unit is gone OwnAI is null, so nothing is cast even if the condition holds.
        if (TriggerCond?.CheckConditon() == true) OwnAI?.Skills.CastSkill(Def.ID, Def.TriggerCode, direct: true);
    }

    private protected override KSSkillTriggerCond? CreateSkillTriggerCond()
    {
        if (Def.SkillType != SKILL_TYPE.UNIT)
        {
            Sim.LogError($"[Skill] {Def}: Skill type isn't UNIT.");
            return null;
        }
        var condition = CondOf(Def.TriggerCode);
        if (condition is null) Sim.LogError($"KSUnitSkill SkillData[{Def}] TiggerCond1[{Def.TiggerCond1}] Miss...");
        return condition;
    }

    /// <summary>
    /// Codes 7 and 9 share a condition class, as do 8 and 10. A code such as 11 gives null, which
    /// the caller logs, and CheckConditionThenCast then never casts.
    /// </summary>
    private static KSSkillTriggerCond? CondOf(int code) => code switch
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
