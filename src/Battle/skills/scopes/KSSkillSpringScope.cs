namespace Quorvex.Battle;

/// <summary>One unit after another, as the skill bounces on.</summary>
public sealed class KSSkillSpringScope : KSSkillScope
{
    /// <summary>Forgets the chain, as before the first hit.</summary>
    internal void ClearChain() => throw new NotImplementedException("G skills");

    internal override bool DoScope() => throw new NotImplementedException("G skills");
}
