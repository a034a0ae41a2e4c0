namespace Quorvex.Battle;

/// <summary>The units in a band in front of the skill's unit.</summary>
public sealed class KSSkillDirectionScope : KSSkillScope
{
    internal override bool DoScope() => throw new NotImplementedException("G skills");
}
