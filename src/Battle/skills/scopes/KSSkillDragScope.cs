namespace Quorvex.Battle;

/// <summary>Finds nobody: for effects that need no more than the point where the card was dropped.</summary>
public sealed class KSSkillDragScope : KSSkillScope
{
    internal override bool DoScope() => true;
}
