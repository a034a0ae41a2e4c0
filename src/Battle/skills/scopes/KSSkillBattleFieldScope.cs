namespace Quorvex.Battle;

/// <summary>Names players instead of units, for their crystals.</summary>
public sealed class KSSkillBattleFieldScope : KSSkillScope
{
    public TARGET_SIDE_TYPE targetSide => (TARGET_SIDE_TYPE)Def.ScopeCond1.Int;

    internal override bool DoScope() => true;
}
