namespace Quorvex.Battle;

public sealed partial class KSQuorvexAI
{
    private readonly List<PredicNode> m_PredicNodes = [];
    private readonly List<PredicNode> m_OldPredicNodes = [];

    /// <summary>Time left until the next attack may start.</summary>
    public FInt32 mHitCount { get; internal set; }
    public int TotalKillCount { get; internal set; }

    /// <summary>Health once the hits under way have landed.</summary>
    public int PredictHp { get; private set; }
    public bool IsPredictDeath => throw new NotImplementedException("E units");

    /// <summary>Takes damage, or has a substitute take it. Everything that follows from it happens inside the call.</summary>
    /// <param name="forced">Nothing keeps this damage off.</param>
    internal void UnderAttack(KSQuorvexAI? attacker, int damage, bool forced) => throw new NotImplementedException("E units");

    /// <summary>This unit dealt damage: it may heal by it.</summary>
    internal void CauseDamage(KSQuorvexAI target, int damage) => throw new NotImplementedException("E units");
    internal void RecoveryHP(int amount) => throw new NotImplementedException("E units");

    /// <summary>A hit is on its way to this unit.</summary>
    internal void UnderLockOn(KSQuorvexAI? attacker, int damage) => throw new NotImplementedException("E units");
    internal void RecoverPredict(KSQuorvexAI attacker, int finalAttack) => throw new NotImplementedException("E units");
    internal void ResetPredictHp() => throw new NotImplementedException("E units");

    /// <summary>Dies now. Called by the unit manager; rules kill through <see cref="KSQXAIManager.MarkDeadAI"/>.</summary>
    internal void Death() => throw new NotImplementedException("E units");

    /// <summary>Leaves the battle: lets go of buffs, passengers, links and cells.</summary>
    internal void WillBeDestroy() => throw new NotImplementedException("E units");

    /// <summary>This unit made a kill.</summary>
    internal void GetLastHit() => throw new NotImplementedException("E units");

    private void AgePredictions()
    {
        if (m_PredicNodes.Count > 0) throw new NotImplementedException("E units");
    }

    private void VisitCombat<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(mHitCount), mHitCount);
        v.Value(nameof(TotalKillCount), TotalKillCount);
        v.Value(nameof(PredictHp), PredictHp);
        Visit(ref v, nameof(m_PredicNodes), m_PredicNodes);
        Visit(ref v, nameof(m_OldPredicNodes), m_OldPredicNodes);

        static void Visit(ref V v, string name, List<PredicNode> nodes)
        {
            for (var i = 0; i < nodes.Count; i++)
            {
                v.Value(name, nodes[i].Attacker);
                v.Value(name, nodes[i].Value);
                v.Value(name, nodes[i].AccTime);
            }
        }
    }

    /// <summary>A hit that is expected, and for how long it has been.</summary>
    private record struct PredicNode(KSQuorvexAI? Attacker, int Value, FInt32 AccTime);
}
