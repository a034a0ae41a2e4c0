namespace Quorvex.Battle;

/// <summary>Links two groups of units: each unit knows those of the other group.</summary>
public sealed class KSLinkAIEffect : KSEffect
{
    internal override void DoEffect()
    {
        if (skill.scope is not KSSkillTwoGroupScope scope)
        {
            Sim.LogError("Scope Type Not Match");
            return;
        }
        using var groupA = Sim.Pools.Units.Copy(scope.GroupA);
        using var groupB = Sim.Pools.Units.Copy(scope.GroupB);
        Link(groupA, groupB, Def.EffectCond1.Int, Def.EffectCond2.Int, Def.EffectCond3.Int);
        Link(groupB, groupA, Def.EffectCond4.Int, Def.EffectCond5.Int, Def.EffectCond6.Int);
    }

    internal override void DoEffect(KSQuorvexAI? target) => DoEffect();

    private static void Link(List<KSQuorvexAI> units, List<KSQuorvexAI> others, int skill1, int skill2, int skill3)
    {
        for (var i = 0; i < units.Count; i++)
        {
            for (var other = 0; other < others.Count; other++)
                units[i].Companions.Link(others[other]);
            units[i].Skills.CreateSkill(skill1);
            units[i].Skills.CreateSkill(skill2);
            units[i].Skills.CreateSkill(skill3);
        }
    }
}
