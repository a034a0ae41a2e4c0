namespace Quorvex.Battle;

/// <summary>Names players instead of units, for their crystals.</summary>
public sealed class KSSkillBattleFieldScope : KSSkillScope
{
    public TARGET_SIDE_TYPE targetSide { get; private set; }

    internal override void Initial(KSSkill skill) => throw new NotImplementedException("G skills");
    internal override bool DoScope() => throw new NotImplementedException("G skills");
}
