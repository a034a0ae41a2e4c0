namespace Quorvex.Battle;

/// <summary>The cores of players.</summary>
public sealed class KSSkillBossScope : KSSkillScope
{
    internal override void Initial(KSSkill skill) => throw new NotImplementedException("G skills");
    internal override bool DoScope() => throw new NotImplementedException("G skills");
}
