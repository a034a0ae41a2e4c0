namespace Quorvex.Battle;

/// <summary>Turns a card.</summary>
public sealed class QXStrUsageCardTurn : QXStrUsageCardSelect
{
    internal QXStrUsageCardTurn(QXStrategy strategy, StrategyUsageDef def) : base(strategy, def) { }

    private protected override int DrawWait() => AI.Random.Range(4, 17);
    private protected override bool CanUse(int slot) => Control.CanTurn(slot);
    private protected override void DoUse(int slot) => Control.Turn(slot);
}
