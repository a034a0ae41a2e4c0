namespace Quorvex.Battle;

/// <summary>Runs the attack cool-down and asks the skills that fire by themselves.</summary>
public sealed class KSSkillCheckLogic : KSQXBaseLogic
{
    /// <summary>Frozen units have these switched off.</summary>
    public bool attackCDEnable { get; internal set; } = true;
    public bool skillCDEnable { get; internal set; } = true;
    public bool skillRangeEnable { get; internal set; } = true;

    internal override void DoLogic() => throw new NotImplementedException("F behaviour");

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Value(nameof(attackCDEnable), attackCDEnable);
        v.Value(nameof(skillCDEnable), skillCDEnable);
        v.Value(nameof(skillRangeEnable), skillRangeEnable);
    }
}
