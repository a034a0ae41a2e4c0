namespace Quorvex.Battle;

/// <summary>A rule of the computer player: when its conditions hold, one of its usages may be chosen.</summary>
public sealed class QXStrategy
{
    private readonly List<QXStrategyCond> m_CondList = [];
    private readonly List<QXStrategyUsage> m_UsageList = [];

    internal QXStrategy(QXNPCAI owner, StrategyDef def)
    {
        ownerAI = owner;
        Def = def;
    }

    public QXNPCAI ownerAI { get; }
    public StrategyDef Def { get; }
    public IReadOnlyList<QXStrategyCond> condList => m_CondList;

    /// <summary>The highest priority first.</summary>
    public IReadOnlyList<QXStrategyUsage> usageList => m_UsageList;

    internal bool CheckStrategy() => throw new NotImplementedException("I computer");
    internal void Reset() => throw new NotImplementedException("I computer");
    internal void Update() => throw new NotImplementedException("I computer");
}
