namespace Quorvex.Battle;

/// <summary>Removes up to three buffs, each with a chance.</summary>
public sealed class KSRecycleBuffEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target)
    {
        if (Sim.Data.NextProb(Def.EffectCond2.Int)) target.Buffs.RemoveBuff(Def.EffectCond1.Int);
        if (Sim.Data.NextProb(Def.EffectCond4.Int)) target.Buffs.RemoveBuff(Def.EffectCond3.Int);
        if (Sim.Data.NextProb(Def.EffectCond6.Int)) target.Buffs.RemoveBuff(Def.EffectCond5.Int);
    }
}
