namespace Quorvex.Battle;

public sealed partial class KSQuorvexAI
{
    private readonly List<PredicNode> m_PredicNodes = [];

    /// <summary>Time left until the next attack may start.</summary>
    public FInt32 mHitCount { get; internal set; }
    public int TotalKillCount { get; internal set; }

    /// <summary>Health once the hits under way have landed. Others choose by it, so that no shot is wasted.</summary>
    public int PredictHp { get; private set; }
    public bool IsPredictDeath => PredictHp < 1;

    /// <summary>Takes damage, or has a substitute take it. Everything that follows from it happens inside the call.</summary>
    /// <param name="forced">Nothing changes this damage or keeps it off.</param>
    internal void UnderAttack(KSQuorvexAI? attacker, int damage, bool forced)
    {
        var finalAttack = damage;
        if (!forced)
        {
            if (attacker is not null) finalAttack = attacker.GetFinalAttack(damage);
            damage = GetFinalHurtDamage(finalAttack);
        }
        if (damage == 0)
        {
            RecoverPredict(attacker, finalAttack);
            return;
        }
        for (var i = 0; i < Buffs.Count; i++)
            Buffs[i].AIUnderAttack(handled: false);
        if (Live(mSubstitute) is { } substitute)
        {
            substitute.UnderAttack(attacker, damage, forced: true);
            RecoverPredict(attacker, finalAttack);
            return;
        }
        if (!forced)
        {
            RecoverPredict(attacker, finalAttack);
            PredictHp -= damage;
        }
        HP.m_Current = Math.Max(HP.m_Current - damage, 0);
        attacker?.CauseDamage(this, damage);
        if (!forced) PlayHitEffect();
        Sim.View.HealthChanged(this);
        if (HP.m_Current > HP.m_Minimal || IsDeadOrWillDestroy) return;
        attacker?.GetLastHit();
        ChangeState(DeathStateID);
    }

    /// <summary>This unit dealt damage: it may heal by it.</summary>
    internal void CauseDamage(KSQuorvexAI target, int damage) =>
        RecoveryHP(Modified(damage, KSQXBuff.BUFF_EFFECT.ATK_BLOOD, endedToo: false) - damage);

    /// <summary>Heals up to the maximum. A negative amount is damage that nothing keeps off.</summary>
    internal void RecoveryHP(int amount)
    {
        if (amount < 0) UnderAttack(null, -amount, forced: true);
        if (amount <= 0) return;
        amount = Math.Min(amount, HP.m_Maxmal - HP.m_Current);
        PredictHp += amount;
        HP.m_Current += amount;
        Sim.View.HealthChanged(this);
    }

    /// <summary>A hit is on its way to this unit.</summary>
    internal void UnderLockOn(KSQuorvexAI? attacker, int damage)
    {
        if (attacker is not null) damage = attacker.GetFinalAttack(damage);
        m_PredicNodes.Add(new(attacker, damage, FInt32.Zero));
        PredictHp -= damage;
    }

    /// <summary>An expected hit has landed, or done nothing.</summary>
    internal void RecoverPredict(KSQuorvexAI? attacker, int finalAttack)
    {
        for (var i = 0; i < m_PredicNodes.Count; i++)
        {
            if (m_PredicNodes[i].Value != finalAttack || Live(m_PredicNodes[i].Attacker) != attacker) continue;
            m_PredicNodes.RemoveAt(i);
            PredictHp += finalAttack;
            return;
        }
    }

    /// <summary>Health changed by other ways than damage: forgets all expected hits.</summary>
    internal void ResetPredictHp()
    {
        m_PredicNodes.Clear();
        PredictHp = HP.m_Current;
    }

    /// <summary>Dies now. Called by the unit manager; rules kill through <see cref="KSQXAIManager.MarkDeadAI"/>.</summary>
    internal void Death()
    {
        IsDead = true;
        WillBeDestroy();
        CastSkill(0, KSUnitSkill.TRIGGER_KILLED, direct: false);
        GlobalStateCheckCondition(KSCondLogic.CondType.DEATH, 0);
    }

    /// <summary>Leaves the battle: lets go of cells, vehicle, passengers, links and buffs, in this order.</summary>
    internal void WillBeDestroy()
    {
        WillDestroy = true;
        FreeCells();
        LeaveVehicle();
        UnloadPassenger();
        UnloadLinkAI();
        EndBuffs();
        for (var i = 0; i < States.Count; i++)
            States[i].WillBeDestroy();
        Sim.View.UnitLeaving(this);
    }

    /// <summary>This unit made a kill.</summary>
    internal void GetLastHit()
    {
        TotalKillCount++;
        CastSkill(0, KSUnitSkill.TRIGGER_KILL, direct: false);
    }

    private void PlayHitEffect()
    {
        GlobalStateCheckCondition(KSCondLogic.CondType.HIT, 0);
        Sim.View.Hit(this);
    }

    // Exactly the cells that it took, once: others may stand there by now.
    private void FreeCells()
    {
        if (Cells is not { } taken) return;
        Cells = null;
        Sim.Grid.RemoveFromGrid(taken);
        Sim.View.BlockRemoved(taken.Min);
    }

    // A hit that never landed is given back after a while.
    private void AgePredictions()
    {
        for (var i = 0; i < m_PredicNodes.Count;)
        {
            var node = m_PredicNodes[i];
            node.AccTime += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
            if (node.AccTime < KSGlobalDefine.OLD_PREDIC_TIME)
            {
                m_PredicNodes[i++] = node;
                continue;
            }
            m_PredicNodes.RemoveAt(i);
            PredictHp += node.Value;
        }
    }

    private void VisitCombat<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(mHitCount), mHitCount);
        v.Value(nameof(TotalKillCount), TotalKillCount);
        v.Value(nameof(PredictHp), PredictHp);
        for (var i = 0; i < m_PredicNodes.Count; i++)
        {
            v.Value(nameof(m_PredicNodes), m_PredicNodes[i].Attacker);
            v.Value(nameof(m_PredicNodes), m_PredicNodes[i].Value);
            v.Value(nameof(m_PredicNodes), m_PredicNodes[i].AccTime);
        }
    }

    /// <summary>A hit that is expected, and for how long it has been.</summary>
    private record struct PredicNode(KSQuorvexAI? Attacker, int Value, FInt32 AccTime);
}
