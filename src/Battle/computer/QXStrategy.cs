namespace Quorvex.Battle;

/// <summary>A rule of the computer player: when its conditions hold, one of its usages may be chosen.</summary>
public sealed class QXStrategy
{
    private int lastFrame;

    internal QXStrategy(QXNPCAI owner, StrategyDef def)
    {
        ownerAI = owner;
        Def = def;
        condList =
        [
            .. def.ConditionIDs.Select(owner.Sim.Content.Computer.Condition).OfType<StrategyConditionDef>()
                .Select(condition => QXStrategyCond.Create(this, condition)),
        ];
        usageList =
        [
            .. def.Usages.Where(usage => !usage.IsEmpty).Select(usage => QXStrategyUsage.Create(this, usage))
                .OrderByDescending(usage => usage.priority),
        ];
    }

    public QXNPCAI ownerAI { get; }
    public StrategyDef Def { get; }
    public int maxPriority => Def.MaxPriority;

    /// <summary>All must hold; none hold always.</summary>
    public IReadOnlyList<QXStrategyCond> condList { get; }

    /// <summary>The highest priority first.</summary>
    public IReadOnlyList<QXStrategyUsage> usageList { get; }

    internal bool CheckStrategy()
    {
        MoveClocks();
        for (var i = 0; i < condList.Count; i++)
        {
            condList[i].conditionFlag = condList[i].CheckCondition();
            if (!condList[i].conditionFlag) return false;
        }
        return true;
    }

    /// <summary>A usage of the rule has ended.</summary>
    internal void Reset()
    {
        lastFrame = ownerAI.Frame;
        for (var i = 0; i < condList.Count; i++)
            condList[i].Reset();
    }

    /// <summary>Makes up for the frames since the last test. The clock of a condition ran if those before it held then.</summary>
    private void MoveClocks()
    {
        var frames = ownerAI.Frame - lastFrame;
        lastFrame = ownerAI.Frame;
        for (var i = 0; i < condList.Count; i++)
        {
            condList[i].Advance(frames);
            if (!condList[i].conditionFlag) return;
        }
    }
}
