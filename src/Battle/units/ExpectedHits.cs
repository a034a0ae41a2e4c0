namespace Quorvex.Battle;

/// <summary>The hits that are on their way to a unit. Others choose by what they will leave of it, so that no shot is wasted.</summary>
internal sealed class ExpectedHits
{
    private readonly List<PredicNode> m_PredicNodes = [];

    /// <summary>Health once they have landed.</summary>
    public int PredictHp { get; set; }

    public void Add(KSQuorvexAI? attacker, int damage)
    {
        m_PredicNodes.Add(new(attacker, damage, FInt32.Zero));
        PredictHp -= damage;
    }

    /// <summary>One has landed, or done nothing.</summary>
    public void RecoverPredict(KSQuorvexAI? attacker, int damage)
    {
        for (var i = 0; i < m_PredicNodes.Count; i++)
        {
            if (m_PredicNodes[i].Value != damage || Live(m_PredicNodes[i].Attacker) != attacker) continue;
            m_PredicNodes.RemoveAt(i);
            PredictHp += damage;
            return;
        }
    }

    /// <summary>Forgets them all.</summary>
    public void Reset(int health)
    {
        m_PredicNodes.Clear();
        PredictHp = health;
    }

    /// <summary>A frame: a hit that never landed is given back after a while.</summary>
    public void Age()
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

    public void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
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
