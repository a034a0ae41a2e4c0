namespace Quorvex.Battle;

/// <summary>The point where the card was dropped.</summary>
public sealed class KSSkillDragScope : KSSkillScope
{
    internal override bool DoScope() => throw new NotImplementedException("G skills");
}
