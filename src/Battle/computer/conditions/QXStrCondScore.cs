namespace Quorvex.Battle;

/// <summary>Compares the goals of a player's side.</summary>
public sealed class QXStrCondScore(QXStrategy strategy, StrategyConditionDef def) : QXStrCondBasicCount(strategy, def)
{
    private protected override int Count => Sim.Data.Goals[Players.TargetPlayerID.Side];
}
