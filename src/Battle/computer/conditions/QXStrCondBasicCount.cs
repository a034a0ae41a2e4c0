namespace Quorvex.Battle;

/// <summary>Base of the conditions that compare a player's number with one of their own.</summary>
public abstract class QXStrCondBasicCount(QXStrategy strategy, StrategyConditionDef def) : QXStrategyCond(strategy)
{
    private protected TargetPlayers Players { get; } = new(strategy.ownerAI, def.Parameter1);
    private protected abstract int Count { get; }
    private int m_OpMethod => def.Parameter2;
    private int m_Value => def.Parameter3;

    internal sealed override bool CheckCondition() => Compare(Count, m_OpMethod, m_Value);
}
