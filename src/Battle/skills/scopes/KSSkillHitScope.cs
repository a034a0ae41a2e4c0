namespace Quorvex.Battle;

/// <summary>The unit's attack target.</summary>
public sealed class KSSkillHitScope : KSSkillScope
{
    internal override void Initial(KSSkill skill) => throw new NotImplementedException("G skills");
    internal override bool DoScope() => throw new NotImplementedException("G skills");
}
