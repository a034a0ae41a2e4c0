namespace Quorvex.Battle;

/// <summary>Takes skills from units, up to the first that does not exist.</summary>
public sealed class KSRemoveSkillEffect : KSCreateSkillEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target)
    {
        for (var i = 0; i < Def.SkillIDs.Count && Sim.Content.Skill(Def.SkillIDs[i]) is { } def; i++)
            target.Skills.RemoveSkill(def.TriggerCode, def.ID);
    }
}
