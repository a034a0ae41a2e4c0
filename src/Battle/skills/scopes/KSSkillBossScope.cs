namespace Quorvex.Battle;

/// <summary>The cores of players.</summary>
public sealed class KSSkillBossScope : KSSkillScope
{
    internal override bool DoScope() => throw new NotImplementedException("G skills");
}
