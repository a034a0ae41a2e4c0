namespace Quorvex.Battle;

/// <summary>Binds up to three buffs. The chance of each is rolled once, for all units together.</summary>
public sealed class KSBuffEffect : KSEffect
{
    internal override void DoEffect()
    {
        using var targets = Sim.Pools.Units.Copy(skill.scope.TargetList);
        DoBuffEffect(targets);
    }

    internal override void DoEffect(KSQuorvexAI? target)
    {
        if (target is null) return;
        using var targets = Sim.Pools.Units.Rent();
        targets.Add(target);
        DoBuffEffect(targets);
    }

    private void DoBuffEffect(List<KSQuorvexAI> units)
    {
        DoBuffEffect(units, Def.EffectCond1.Int, Def.EffectCond2.Int);
        DoBuffEffect(units, Def.EffectCond3.Int, Def.EffectCond4.Int);
        DoBuffEffect(units, Def.EffectCond5.Int, Def.EffectCond6.Int);
    }

    private void DoBuffEffect(List<KSQuorvexAI> units, int buff, int prob)
    {
        if (buff == 0) return;
        if (Sim.Content.Buff(buff) is null)
        {
            Sim.LogError($"KSBuffEffect Buff[{buff}] is null, Skill[{skill.Def.ID}]");
            return;
        }
        if (!Sim.Data.NextProb(prob)) return;
        var caster = skill.OwnAI;
        for (var i = 0; i < units.Count; i++)
            if (!units[i].IsDeadOrWillDestroy)
                units[i].Buffs.BindBUFF(buff, caster ?? units[i], caster?.Level ?? skill.level, caster?.LevelRatio ?? skill.levelRatio);
    }
}
