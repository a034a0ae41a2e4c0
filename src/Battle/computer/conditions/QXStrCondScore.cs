namespace Quorvex.Battle;

/// <summary>
/// Compares goals. They are those of the seat seen from here or else of its rival: to a partner on the same side, the
/// other side's count as its own.
/// </summary>
public sealed class QXStrCondScore(QXStrategy strategy, StrategyConditionDef def) : QXStrCondBasicCount(strategy, def)
{
    private protected override int Count => Players.TargetPlayerID == Sim.Data.MainID ? Sim.Data.MainGoal : Sim.Data.RivalGoal;
}
