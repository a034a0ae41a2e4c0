namespace Quorvex.Battle;

/// <summary>Two groups of units, to be linked with each other.</summary>
public sealed class KSSkillTwoGroupScope : KSSkillScope
{
    public List<KSQuorvexAI> GroupA { get; } = [];
    public List<KSQuorvexAI> GroupB { get; } = [];

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Values(nameof(GroupA), GroupA);
        v.Values(nameof(GroupB), GroupB);
    }

    internal override bool DoScope() => throw new NotImplementedException("G skills");
}
