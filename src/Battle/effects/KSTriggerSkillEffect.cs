namespace Quorvex.Battle;

/// <summary>Casts up to three skills, each with a chance and at the point of the effect's own skill.</summary>
public sealed class KSTriggerSkillEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target)
    {
        TriggerSkill(target, Def.EffectCond1, Def.EffectCond2);
        TriggerSkill(target, Def.EffectCond3, Def.EffectCond4);
        TriggerSkill(target, Def.EffectCond5, Def.EffectCond6);
    }

    private void TriggerSkill(KSQuorvexAI target, TextValue id, TextValue prob)
    {
        if (Sim.Content.Skill(id.Int) is not { } def || !Sim.Data.NextProb(prob.Int)) return;
        var cast = target.Skills.GetSkill(def.TriggerCode, def.ID) ?? (def == skill.Def ? skill : new KSTriggeredSkill(def, skill));
        cast.targetPos = skill.targetPos;
        cast.Cast();
    }
}
