namespace Quorvex.Battle;

/// <summary>A random point around another one.</summary>
public sealed class KSSkillRandPosScope : KSSkillScope
{
    internal override bool DoScope() => throw new NotImplementedException("G skills");
}
