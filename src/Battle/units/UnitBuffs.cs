namespace Quorvex.Battle;

/// <summary>The buffs of a unit, and what they make of its values.</summary>
public sealed class UnitBuffs
{
    private readonly KSQuorvexAI unit;
    private readonly List<KSQXBuff> m_BuffList = [];

    /// <summary>A bit for each kind of effect among the buffs, ended ones included: most questions end here.</summary>
    [Cache] private uint buffKinds;

    internal UnitBuffs(KSQuorvexAI unit) => this.unit = unit;

    /// <summary>In the order in which they were bound. Ended ones stay until the next buff pass.</summary>
    public IReadOnlyList<KSQXBuff> buffList => m_BuffList;

    /// <summary>Points left in all shields.</summary>
    public int ShieldPoints
    {
        get
        {
            var points = 0;
            if (!MayHave(KSQXBuff.BUFF_EFFECT.SHIELD)) return points;
            for (var i = 0; i < m_BuffList.Count; i++)
                if (m_BuffList[i] is { Dissolve: false, BuffDo: KSShieldBuffDo shield })
                    points += shield.curShieldPoint;
            return points;
        }
    }

    internal void BindBUFF(int buffId, KSQuorvexAI? caster, int cardLevel, FInt32 cardLevelRatio)
    {
        if (unit.Sim.Content.Buff(buffId) is not { } def || !IsCanBindBuff(def, out var accumulateInto)) return;
        var buff = new KSQXBuff(def, unit, caster, cardLevel, cardLevelRatio);
        if (accumulateInto is not null)
        {
            accumulateInto.Accumulate(buff);
            return;
        }
        m_BuffList.Add(buff);
        buffKinds |= Bit(def.BuffEffect);
        buff.FirstDo();
    }

    /// <summary>Ends all buffs of that number; they go with the next buff pass.</summary>
    internal void RemoveBuff(int buffId)
    {
        for (var i = 0; i < m_BuffList.Count; i++)
            if (m_BuffList[i].Def.ID == buffId)
                m_BuffList[i].KillBuff();
    }

    public bool HasBuff(int buffId)
    {
        for (var i = 0; i < m_BuffList.Count; i++)
            if (!m_BuffList[i].Dissolve && m_BuffList[i].Def.ID == buffId)
                return true;
        return false;
    }

    public bool HasBuffWithType(KSQXBuff.BUFF_EFFECT effect)
    {
        if (!MayHave(effect)) return false;
        for (var i = 0; i < m_BuffList.Count; i++)
            if (!m_BuffList[i].Dissolve && m_BuffList[i].buffEffect == effect)
                return true;
        return false;
    }

    /// <summary>The attack skill of a near-to-far buff; 0 without one.</summary>
    public int HasRangeBuff()
    {
        if (!MayHave(KSQXBuff.BUFF_EFFECT.NEAR_TO_FAR)) return 0;
        for (var i = 0; i < m_BuffList.Count; i++)
            if (m_BuffList[i] is { Dissolve: false, BuffDo: KSNearToFarBuffDo range })
                return range.skillID;
        return 0;
    }

    public int GetFinalAttack(int attack) => Modified(attack, KSQXBuff.BUFF_EFFECT.ATK, endedToo: true);
    public FInt32 GetFinalAtkSpeed(FInt32 speed) => Modified(speed, Bit(KSQXBuff.BUFF_EFFECT.ATK_SPEED));

    /// <summary>The speed after all buffs. However slow, nobody walks backwards.</summary>
    public FInt32 GetFinalMoveSpeed(FInt32 speed) =>
        FInt32.Max(Modified(speed, Bit(KSQXBuff.BUFF_EFFECT.MOVE_SPEED)), FInt32.Zero);

    public FInt32 GetFinalAtkRange(FInt32 range) =>
        Modified(range, Bit(KSQXBuff.BUFF_EFFECT.NEAR_TO_FAR) | Bit(KSQXBuff.BUFF_EFFECT.ATK_RANGE));

    /// <summary>The health that a unit gets back for damage that it dealt.</summary>
    internal int GetFinalAtkBlood(int damage) => Modified(damage, KSQXBuff.BUFF_EFFECT.ATK_BLOOD, endedToo: false) - damage;

    /// <summary>The damage that gets through. Shields take their share here, so ask once for a hit.</summary>
    internal int GetFinalHurtDamage(int damage)
    {
        if (damage <= 0) return 0;
        damage = Modified(damage, KSQXBuff.BUFF_EFFECT.IMMUNITY, endedToo: false);
        if (damage <= 0) return 0;
        if (!HasBuffWithType(KSQXBuff.BUFF_EFFECT.SHIELD)) return damage;
        damage = Modified(damage, KSQXBuff.BUFF_EFFECT.SHIELD, endedToo: false);
        unit.Sim.View.ShieldChanged(unit, beat: true);
        return damage;
    }

    /// <summary>A frame: takes away what has ended, and lets the rest work.</summary>
    internal void Step()
    {
        if (m_BuffList.Count == 0) return;
        using (var over = unit.Sim.Pools.Buffs.Rent())
        {
            for (var i = 0; i < m_BuffList.Count; i++)
                if (m_BuffList[i].Dissolve)
                    over.Add(m_BuffList[i]);
            for (var i = 0; i < over.Count; i++)
                m_BuffList.Remove(over[i]);
            if (over.Count > 0) UpdateBuffKinds();
            for (var i = 0; i < over.Count; i++)
                over[i].FinalDo();
        }
        using var copy = unit.Sim.Pools.Buffs.Copy(m_BuffList);
        for (var i = 0; i < copy.Count && !unit.IsDeadOrWillDestroy; i++)
            copy[i].DoBuff();
    }

    /// <summary>The unit leaves the battle.</summary>
    internal void End()
    {
        if (m_BuffList.Count == 0) return;
        using var ended = unit.Sim.Pools.Buffs.Copy(m_BuffList);
        m_BuffList.Clear();
        UpdateBuffKinds();
        for (var i = 0; i < ended.Count; i++)
            ended[i].KillBuff();
        for (var i = 0; i < ended.Count; i++)
            ended[i].FinalDo();
    }

    /// <summary>The unit was hit, whoever takes the damage.</summary>
    internal void UnderAttack()
    {
        for (var i = 0; i < m_BuffList.Count; i++)
            m_BuffList[i].AIUnderAttack(handled: false);
    }

    /// <summary>The unit struck.</summary>
    internal void CastSkillAttack()
    {
        for (var i = 0; i < m_BuffList.Count; i++)
            m_BuffList[i].AICastSkillAttack();
    }

    /// <summary>The unit entered a state.</summary>
    internal void ChangeState()
    {
        for (var i = 0; i < m_BuffList.Count; i++)
            m_BuffList[i].AIChangeState();
    }

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        for (var i = 0; i < m_BuffList.Count; i++)
        {
            v.Begin("Buff", i);
            m_BuffList[i].Visit(ref v);
            v.End();
        }
    }

    /// <summary>Whether the rules let a new buff come, and the one that it adds to.</summary>
    private bool IsCanBindBuff(BuffDef buff, out KSQXBuff? accumulateInto)
    {
        accumulateInto = null;
        for (var i = 0; i < m_BuffList.Count; i++)
        {
            var other = m_BuffList[i];
            if (other.Dissolve) continue;
            if (other.BuffDo is KSImmunityBuffDo immunity && immunity.IsImmunityDebuff(buff)) return false;
            if (other.Def.BuffClass != buff.BuffClass || other.Def.BuffSubClass != buff.BuffSubClass) continue;
            switch (buff.BuffRule)
            {
                case KSQXBuff.BUFF_RULE.NO_COEXIST:
                    other.Reset();
                    return false;
                case KSQXBuff.BUFF_RULE.NO_COEXIST_NO_RESET:
                    return false;
                case KSQXBuff.BUFF_RULE.ACCMULATION:
                    accumulateInto = other;
                    break;
            }
        }
        return true;
    }

    /// <param name="endedToo">Buffs that have ended count until the next buff pass.</param>
    private int Modified(int value, KSQXBuff.BUFF_EFFECT effect, bool endedToo)
    {
        if (!MayHave(effect)) return value;
        FInt32 percent = default, delta = default;
        for (var i = 0; i < m_BuffList.Count; i++)
            if (m_BuffList[i].buffEffect == effect && (endedToo || !m_BuffList[i].Dissolve))
                value = m_BuffList[i].BuffDo.BuffExe(value, ref percent, ref delta);
        return KSBuffDo.CalculateFinalValue(value, percent, delta);
    }

    private FInt32 Modified(FInt32 value, uint kinds)
    {
        if ((buffKinds & kinds) == 0) return value;
        FInt32 percent = default, delta = default;
        for (var i = 0; i < m_BuffList.Count; i++)
            if ((Bit(m_BuffList[i].buffEffect) & kinds) != 0)
                value = m_BuffList[i].BuffDo.BuffExe(value, ref percent, ref delta);
        return KSBuffDo.CalculateFinalValue(value, percent, delta);
    }

    private static uint Bit(KSQXBuff.BUFF_EFFECT effect) => 1u << (int)effect;
    private bool MayHave(KSQXBuff.BUFF_EFFECT effect) => (buffKinds & Bit(effect)) != 0;

    private void UpdateBuffKinds()
    {
        buffKinds = 0;
        for (var i = 0; i < m_BuffList.Count; i++)
            buffKinds |= Bit(m_BuffList[i].buffEffect);
    }
}
