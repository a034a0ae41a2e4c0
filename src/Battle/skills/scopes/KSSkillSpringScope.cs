namespace Quorvex.Battle;

/// <summary>
/// One unit after another, as the skill bounces on. With a projectile every second call, made when it arrives, only has the
/// next one start at the unit just hit.
/// </summary>
public sealed class KSSkillSpringScope : KSSkillScope
{
    private readonly List<KSQuorvexAI> m_SpringList = [];

    private TARGET_SIDE_TYPE m_TargetSide => (TARGET_SIDE_TYPE)Def.ScopeCond1.Int;
    private int m_TotalSpringCount => Def.ScopeCond2.Int;
    private FInt32 m_Radius => Def.ScopeCond3.Fixed;
    private bool HitsAgain => Def.ScopeCond4.Int != 0;

    private KSQuorvexAI? m_CurrentTarget { get; set; }
    private bool m_HasTarget { get; set; }
    private int m_DoScopeCount { get; set; }

    /// <summary>Forgets the chain, as before the first hit.</summary>
    internal void ClearChain()
    {
        m_HasTarget = false;
        m_CurrentTarget = null;
        m_DoScopeCount = 0;
        m_SpringList.Clear();
        TargetList.Clear();
        skill.ProjectPos = null;
        skill.ProjectAI = null;
    }

    internal override FVector3 SeenAt => TargetList is [var target, ..] ? target.Position : base.SeenAt;

    internal override bool DoScope()
    {
        if (Def.ProjectileID != 0 && ++m_DoScopeCount % 2 == 0)
        {
            // The rules are one hit behind what is seen: their next flight starts where the last search began.
            skill.ProjectPos = TargetPos;
            skill.ProjectAI = Live(m_CurrentTarget);
            return skill.ProjectAI is not null;
        }
        if (m_SpringList.Count >= m_TotalSpringCount)
        {
            ClearChain();
            return false;
        }
        if (!m_HasTarget) TargetPos = skill.targetPos;
        else if (Live(m_CurrentTarget) is { } last) TargetPos = last.Position;

        TargetList.Clear();
        if (FindNext() is not { } next)
        {
            ClearChain();
            return false;
        }
        m_SpringList.Add(next);
        TargetList.Add(next);
        m_HasTarget = true;
        m_CurrentTarget = next;
        return true;
    }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Values(nameof(m_SpringList), m_SpringList);
        v.Value(nameof(m_CurrentTarget), m_CurrentTarget);
        v.Value(nameof(m_HasTarget), m_HasTarget);
        v.Value(nameof(m_DoScopeCount), m_DoScopeCount);
    }

    private KSQuorvexAI? FindNext()
    {
        using var found = Sim.Pools.Units.Rent();
        SearchTarget(found, m_TargetSide, TargetPos, m_Radius);
        KSQuorvexAI? nearest = null;
        var best = FInt32.MaxValue;
        for (var i = 0; i < found.Count; i++)
        {
            var unit = found[i];
            if (unit == m_CurrentTarget || (!HitsAgain && m_SpringList.Contains(unit))) continue;
            var distance = FVector3.DistanceSquXZ(TargetPos, unit.Position);
            if (distance >= best) continue;
            nearest = unit;
            best = distance;
        }
        return nearest;
    }
}
