namespace Quorvex.Battle;

/// <summary>Two groups of units, to be linked with each other.</summary>
public sealed class KSSkillTwoGroupScope : KSSkillScope
{
    public List<KSQuorvexAI> GroupA { get; } = [];
    public List<KSQuorvexAI> GroupB { get; } = [];

    internal override void Initial(KSSkill skill) => throw new NotImplementedException("G skills");
    internal override bool DoScope() => throw new NotImplementedException("G skills");
}
