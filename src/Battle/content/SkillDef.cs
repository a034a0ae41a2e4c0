namespace Quorvex.Battle;

public sealed class SkillDef(AutoGen.Skill record)
{
    /// <summary>For the view. Rules read the fields below: a reloaded data sheet changes the record under a running battle.</summary>
    public AutoGen.Skill Record { get; } = record;

    public int ID { get; } = record.SerialNumber;
    public KSSkill.SKILL_TYPE SkillType { get; } = (KSSkill.SKILL_TYPE)record.SkillType;
    public KSSkill.SKILL_SCOPE ScopeType { get; } = (KSSkill.SKILL_SCOPE)record.ScopeType;
    public TextValue ScopeCond1 { get; } = record.ScopeCond1;
    public TextValue ScopeCond2 { get; } = record.ScopeCond2;
    public TextValue ScopeCond3 { get; } = record.ScopeCond3;
    public TextValue ScopeCond4 { get; } = record.ScopeCond4;
    public TextValue ScopeCond5 { get; } = record.ScopeCond5;
    public TextValue ScopeCond6 { get; } = record.ScopeCond6;
    public TextValue ExcludedCondID { get; } = record.ExcludedCondID;
    public KSGlobalEnum.UNIT_ATTACK AirFire { get; } = (KSGlobalEnum.UNIT_ATTACK)record.AirFire;

    public TextValue TiggerCond1 { get; } = record.TiggerCond1;
    public TextValue TiggerCond2 { get; } = record.TiggerCond2;
    public TextValue TiggerCond3 { get; } = record.TiggerCond3;
    public TextValue TiggerCond4 { get; } = record.TiggerCond4;
    public TextValue TiggerCond5 { get; } = record.TiggerCond5;
    public TextValue TiggerCond6 { get; } = record.TiggerCond6;
    public TextValue TiggerCond7 { get; } = record.TiggerCond7;
    public int TiggerProb { get; } = record.TiggerProb;
    public FInt32 CD { get; } = new(record.CD);

    /// <summary>The ids of Effect1ID to Effect3ID, 0 for none.</summary>
    public IReadOnlyList<int> EffectIDs { get; } = [record.Effect1ID, record.Effect2ID, record.Effect3ID];
    public int TriggeredSkill { get; } = record.TriggeredSkill;
    public int TriggeredProb { get; } = record.TriggeredProb;
    public int ProjectileID { get; } = record.ProjectileID;
    public int ProjectileType { get; } = record.ProjectileType;

    /// <summary>The trigger code of a unit's skill: the list in which the unit keeps it.</summary>
    public int TriggerCode => TiggerCond1.Int;

    public override string ToString() => Record.ID.ToString();
}
