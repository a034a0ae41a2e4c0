namespace Quorvex.Battle;

/// <summary>The units linked with the skill's unit.</summary>
public sealed class KSSkillLinkAiScope : KSSkillScope
{
    internal override bool DoScope()
    {
        TargetList.Clear();
        if (skill.OwnAI is not { } owner) return false;
        for (var i = 0; i < owner.Companions.LinkAi.Count; i++)
            if (Live(owner.Companions.LinkAi[i]) is { } linked && !CheckExcluded(linked))
                TargetList.Add(linked);
        return TargetList.Count > 0;
    }
}
