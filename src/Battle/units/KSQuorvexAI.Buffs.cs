/*
 * Steps a unit's buffs and shows their state to a visitor. StepBuffs works on the shared Buffs
 * list in two passes: dissolved buffs are taken out and ended, then the remaining ones act. Both
 * passes go through pooled lists, so Buffs may change while a buff runs. VisitBuffs goes through
 * them in list order.
 */
namespace Quorvex.Battle;

public sealed partial class KSQuorvexAI
{
    /// <summary>Whether the rules let the buff come, and an existing one that it would add to.</summary>
    internal bool IsCanBindBuff(BuffDef buff, KSQuorvexAI? caster, out KSQXBuff? accumulateInto) =>
        throw new NotImplementedException("E units");

    internal void BindBUFF(int buffId, KSQuorvexAI? caster, int cardLevel, FInt32 cardLevelRatio) =>
        throw new NotImplementedException("E units");

    internal void RemoveBuff(int buffId) => throw new NotImplementedException("E units");

    public bool HasBuff(int buffId) => throw new NotImplementedException("E units");
    public bool HasBuffWithType(KSQXBuff.BUFF_EFFECT effect) => throw new NotImplementedException("E units");

    /// <summary>The attack skill of a near-to-far buff; 0 without one.</summary>
    public int HasRangeBuff() => throw new NotImplementedException("E units");

    public int GetFinalAttack(int attack) => throw new NotImplementedException("E units");
    public FInt32 GetFinalAtkSpeed(FInt32 speed) => throw new NotImplementedException("E units");
    public FInt32 GetFinalMoveSpeed(FInt32 speed) => throw new NotImplementedException("E units");
    public FInt32 GetFinalAtkRange(FInt32 range) => throw new NotImplementedException("E units");

    /// <summary>The damage that gets through. Shields take their share here, so ask once for a hit.</summary>
    internal int GetFinalHurtDamage(int damage) => throw new NotImplementedException("E units");

    private void StepBuffs()
    {
        if (Buffs.Count == 0) return;
        using (var over = Sim.Pools.Buffs.Rent())
        {
            // Collected first, because removing inside this loop would shift the next buff into
            // the slot just checked and skip it.
            for (var i = 0; i < Buffs.Count; i++)
                if (Buffs[i].Dissolve)
                    over.Add(Buffs[i]);
            for (var i = 0; i < over.Count; i++)
                Buffs.Remove(over[i]);
            // Ended only after the whole batch has left Buffs, so a FinalDo that looks there does
            // not meet it.
            for (var i = 0; i < over.Count; i++)
                over[i].FinalDo();
        }
        using var copy = Sim.Pools.Buffs.Copy(Buffs);
        // Checked before each buff: if the first of three kills the unit, the other two do not
        // act. A buff added meanwhile waits for the next step.
        for (var i = 0; i < copy.Count && !IsDeadOrWillDestroy; i++)
            copy[i].DoBuff();
    }

    private void VisitBuffs<V>(ref V v) where V : struct, IStateVisitor
    {
        for (var i = 0; i < Buffs.Count; i++)
        {
            v.Begin("Buff", i);
            Buffs[i].Visit(ref v);
            v.End();
        }
    }
}
