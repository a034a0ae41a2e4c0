namespace Quorvex.Battle;

/// <summary>The units around a point, by conditions of their own.</summary>
public sealed class KSSkillRangeScope : KSSkillScope
{
    internal override bool DoScope() => throw new NotImplementedException("G skills");
}
