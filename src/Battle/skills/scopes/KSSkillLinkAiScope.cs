namespace Quorvex.Battle;

/// <summary>The units linked with the skill's unit.</summary>
public sealed class KSSkillLinkAiScope : KSSkillScope
{
    internal override bool DoScope() => throw new NotImplementedException("G skills");
}
