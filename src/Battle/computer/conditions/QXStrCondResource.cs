namespace Quorvex.Battle;

/// <summary>Compares the crystals that a player can spend.</summary>
public sealed class QXStrCondResource(QXStrategy strategy, StrategyConditionDef def) : QXStrCondBasicCount(strategy, def)
{
    private protected override int Count => AI.Seats[Players.TargetPlayerID.Index].Crystals;
}
