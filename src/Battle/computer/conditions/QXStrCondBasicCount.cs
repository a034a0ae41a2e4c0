namespace Quorvex.Battle;

/// <summary>Base of the conditions that compare a player's number with one of their own.</summary>
public abstract class QXStrCondBasicCount(QXStrategy strategy, StrategyConditionDef def) : QXStrategyCond(strategy)
{
    private protected TargetPlayers Players { get; } = new(strategy.ownerAI, def.Parameter1);
    private protected abstract int Count { get; }

    internal sealed override bool CheckCondition() => Compare(Count, def.Parameter2, def.Parameter3);
}
