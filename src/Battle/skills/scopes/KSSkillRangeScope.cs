namespace Quorvex.Battle;

/// <summary>The units around a point, by conditions of their own.</summary>
public sealed class KSSkillRangeScope : KSSkillScope
{
    private TARGET_SIDE_TYPE m_TargetSide => (TARGET_SIDE_TYPE)Def.ScopeCond1.Int;
    private int m_PosCond => Def.ScopeCond2.Int;
    private FInt32 m_Radius => Def.ScopeCond3.Fixed;
    private int m_TargetCond => Def.ScopeCond4.Int;
    private int m_TargetCond2 => Def.ScopeCond5.Int;
    private int m_TargetCond3 => Def.ScopeCond6.Int;

    internal override bool DoScope()
    {
        TargetPos = DoPositionCond(m_PosCond);
        TargetList.Clear();
        using var found = Sim.Pools.Units.Rent();
        SearchTarget(found, m_TargetSide, TargetPos, m_Radius);
        DoTargetCond(found);
        return true;
    }

    private void DoTargetCond(List<KSQuorvexAI> found)
    {
        switch (m_TargetCond)
        {
            case 0:
                Take(found, found.Count);
                break;
            case 1 or 3:
                if (m_TargetCond2 < found.Count) StableSort.Sort(found, new QXDistanceComparer(TargetPos, nearestFirst: true));
                Take(found, m_TargetCond2);
                break;
            case 2:
                if (m_TargetCond2 < found.Count) Sim.Data.Shuffle(found);
                Take(found, m_TargetCond2);
                break;
            case 4:
                if (m_TargetCond3 < found.Count)
                {
                    StableSort.Sort(found, new QXHPComparer(highestFirst: m_TargetCond2 == 0));
                    Take(found, m_TargetCond3);
                    TargetList.Reverse();
                }
                else Take(found, found.Count);
                break;
            case 5:
                for (var i = 0; i < found.Count && TargetList.Count < m_TargetCond3; i++)
                    if (found[i].Buffs.HasBuff(m_TargetCond2))
                        TargetList.Add(found[i]);
                break;
            case 6:
                for (var i = 0; i < found.Count; i++)
                    if ((int)found[i].Def.Race == m_TargetCond2)
                        TargetList.Add(found[i]);
                break;
        }
    }

    private void Take(List<KSQuorvexAI> found, int count)
    {
        for (var i = 0; i < count && i < found.Count; i++)
            TargetList.Add(found[i]);
    }
}
