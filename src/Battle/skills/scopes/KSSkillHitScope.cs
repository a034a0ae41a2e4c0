namespace Quorvex.Battle;

/// <summary>The unit's attack target.</summary>
public sealed class KSSkillHitScope : KSSkillScope
{
    internal override bool DoScope() => throw new NotImplementedException("G skills");
}
