namespace Quorvex.Battle;

/// <summary>Gives units up to seven skills.</summary>
public class KSCreateSkillEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target)
    {
        for (var i = 0; i < Def.SkillIDs.Count; i++)
            target.Skills.CreateSkill(Def.SkillIDs[i]);
    }
}
