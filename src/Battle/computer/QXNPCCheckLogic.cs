namespace Quorvex.Battle;

/// <summary>Looks at the rules from time to time, and takes one usage after another.</summary>
internal sealed class QXNPCCheckLogic(QXNPCAI ai)
{
    private const int NothingFound = -1;

    private readonly List<QXStrategyUsage> m_ChooseList = [];
    private QXStrategyUsage? active;
    private FInt32 m_AccTime;

    /// <summary>A frame.</summary>
    public void DoLogic()
    {
        if (active?.Update() == true)
        {
            active.Reset();
            active.strategy.Reset();
            active = null;
        }
        ai.Frame++;
        if (active is not null) return;
        m_AccTime += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
        if (m_AccTime < ai.Settings.StrategyCheckingInterval) return;
        m_AccTime = FInt32.Zero;
        DoCheckStrategy();
        active = Choose();
        if (active is null) return;
        ai.Settings.Watcher?.Invoke(active);
        active.FirstDo();
    }

    /// <summary>Collects the usages of the highest priority. Rules that cannot reach it are not even tested.</summary>
    private void DoCheckStrategy()
    {
        m_ChooseList.Clear();
        var best = NothingFound;
        for (var i = 0; i < ai.strategyList.Count; i++)
        {
            var rule = ai.strategyList[i];
            if (rule.maxPriority < best || !rule.CheckStrategy()) continue;
            for (var j = 0; j < rule.usageList.Count; j++)
            {
                var usage = rule.usageList[j];
                // The test may change the priority.
                if (!usage.CheckUsage() || usage.priority < best) continue;
                if (usage.priority > best) m_ChooseList.Clear();
                best = usage.priority;
                m_ChooseList.Add(usage);
            }
        }
    }

    private QXStrategyUsage? Choose()
    {
        if (m_ChooseList.Count < 2) return m_ChooseList.Count == 0 ? null : m_ChooseList[0];
        var total = 0;
        for (var i = 0; i < m_ChooseList.Count; i++)
            total += m_ChooseList[i].weight;
        var rest = ai.Random.Next(total);
        for (var i = 0; i < m_ChooseList.Count; i++)
        {
            rest -= m_ChooseList[i].weight;
            if (rest < 0) return m_ChooseList[i];
        }
        return null;
    }
}
