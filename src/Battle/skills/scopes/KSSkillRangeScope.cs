namespace Quorvex.Battle;

/// <summary>The units around a point, by conditions of their own.</summary>
public sealed class KSSkillRangeScope : KSSkillScope
{
    /// <summary>Whom it takes of those in reach.</summary>
    internal enum CHOICE { ALL, NEAREST, RANDOM, NEAREST_TOO, BY_HEALTH, WITH_BUFF, OF_RACE }

    private TARGET_SIDE_TYPE m_TargetSide => (TARGET_SIDE_TYPE)Def.ScopeCond1.Int;
    private CENTRE m_PosCond => (CENTRE)Def.ScopeCond2.Int;
    private FInt32 m_Radius => Def.ScopeCond3.Fixed;
    private CHOICE m_TargetCond => (CHOICE)Def.ScopeCond4.Int;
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
            case CHOICE.ALL:
                Take(found, found.Count);
                break;
            case CHOICE.NEAREST or CHOICE.NEAREST_TOO:
                if (m_TargetCond2 < found.Count) StableSort.Sort(found, new QXDistanceComparer(TargetPos, nearestFirst: true));
                Take(found, m_TargetCond2);
                break;
            case CHOICE.RANDOM:
                if (m_TargetCond2 < found.Count) Sim.Data.Shuffle(found);
                Take(found, m_TargetCond2);
                break;
            case CHOICE.BY_HEALTH:
                if (m_TargetCond3 < found.Count)
                {
                    StableSort.Sort(found, new QXHPComparer(highestFirst: m_TargetCond2 == 0));
                    Take(found, m_TargetCond3);
                    TargetList.Reverse();
                }
                else Take(found, found.Count);
                break;
            case CHOICE.WITH_BUFF:
                for (var i = 0; i < found.Count && TargetList.Count < m_TargetCond3; i++)
                    if (found[i].Buffs.HasBuff(m_TargetCond2))
                        TargetList.Add(found[i]);
                break;
            case CHOICE.OF_RACE:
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
