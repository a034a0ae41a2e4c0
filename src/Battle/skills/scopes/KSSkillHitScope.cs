namespace Quorvex.Battle;

/// <summary>The unit's attack target.</summary>
public sealed class KSSkillHitScope : KSSkillScope
{
    internal override FVector3 SeenAt => TargetList is [var target, ..] ? target.Position : base.SeenAt;

    internal override bool DoScope()
    {
        TargetList.Clear();
        if (Live(skill.OwnAI?.Target) is { } target && !CheckExcluded(target)) TargetList.Add(target);
        return true;
    }
}
