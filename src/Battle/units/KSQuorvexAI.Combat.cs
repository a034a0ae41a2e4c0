namespace Quorvex.Battle;

public sealed partial class KSQuorvexAI
{
    private readonly ExpectedHits expected = new();

    /// <summary>Time left until the next attack may start.</summary>
    public FInt32 mHitCount { get; internal set; }
    public int TotalKillCount { get; internal set; }

    /// <summary>Health once the hits under way have landed.</summary>
    public int PredictHp => expected.PredictHp;
    public bool IsPredictDeath => PredictHp < 1;

    /// <summary>Takes damage, or has a substitute take it. Everything that follows from it happens inside the call.</summary>
    /// <param name="forced">Nothing changes this damage or keeps it off.</param>
    internal void UnderAttack(KSQuorvexAI? attacker, int damage, bool forced)
    {
        var finalAttack = damage;
        if (!forced)
        {
            if (attacker is not null) finalAttack = attacker.Buffs.GetFinalAttack(damage);
            damage = Buffs.GetFinalHurtDamage(finalAttack);
        }
        if (damage == 0)
        {
            expected.RecoverPredict(attacker, finalAttack);
            return;
        }
        Buffs.UnderAttack();
        if (Live(Companions.mSubstitute) is { } substitute)
        {
            substitute.UnderAttack(attacker, damage, forced: true);
            expected.RecoverPredict(attacker, finalAttack);
            return;
        }
        if (!forced)
        {
            expected.RecoverPredict(attacker, finalAttack);
            expected.PredictHp -= damage;
        }
        HP.m_Current = Math.Max(HP.m_Current - damage, 0);
        attacker?.CauseDamage(damage);
        if (!forced) PlayHitEffect();
        Sim.View.HealthChanged(this);
        if (HP.m_Current > HP.m_Minimal || IsDeadOrWillDestroy) return;
        attacker?.GetLastHit();
        ChangeState(DeathStateID);
    }

    /// <summary>This unit dealt damage: it may heal by it.</summary>
    internal void CauseDamage(int damage) => RecoveryHP(Buffs.GetFinalAtkBlood(damage));

    /// <summary>Heals up to the maximum. A negative amount is damage that nothing keeps off.</summary>
    internal void RecoveryHP(int amount)
    {
        if (amount < 0) UnderAttack(null, -amount, forced: true);
        if (amount <= 0) return;
        amount = Math.Min(amount, HP.m_Maxmal - HP.m_Current);
        expected.PredictHp += amount;
        HP.m_Current += amount;
        Sim.View.HealthChanged(this);
    }

    /// <summary>A hit is on its way to this unit.</summary>
    internal void UnderLockOn(KSQuorvexAI? attacker, int damage)
    {
        if (attacker is not null) damage = attacker.Buffs.GetFinalAttack(damage);
        expected.Add(attacker, damage);
    }

    /// <summary>Health changed by other ways than damage: forgets all expected hits.</summary>
    internal void ResetPredictHp() => expected.Reset(HP.m_Current);

    /// <summary>Dies now. Called by the unit manager; rules kill through <see cref="KSQXAIManager.MarkDeadAI"/>.</summary>
    internal void Death()
    {
        IsDead = true;
        WillBeDestroy();
        Skills.CastSkill(0, KSUnitSkill.TRIGGER_KILLED, direct: false);
        GlobalStateCheckCondition(KSCondLogic.CondType.DEATH, 0);
    }

    /// <summary>Leaves the battle: lets go of cells, vehicle, passengers, links and buffs, in this order.</summary>
    internal void WillBeDestroy()
    {
        WillDestroy = true;
        FreeCells();
        Companions.LeaveVehicle();
        Companions.UnloadPassenger();
        Companions.UnloadLinkAI();
        Buffs.End();
        for (var i = 0; i < States.Count; i++)
            States[i].WillBeDestroy();
        Sim.View.UnitLeaving(this);
    }

    /// <summary>This unit made a kill.</summary>
    internal void GetLastHit()
    {
        TotalKillCount++;
        Skills.CastSkill(0, KSUnitSkill.TRIGGER_KILL, direct: false);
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

    private void VisitCombat<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(mHitCount), mHitCount);
        v.Value(nameof(TotalKillCount), TotalKillCount);
        expected.Visit(ref v);
    }
}
