namespace Quorvex.Battle;

/// <summary>Sets a card aside with the human race card.</summary>
public sealed class QXStrUsageAmbush : QXStrUsageCardSelect
{
    internal QXStrUsageAmbush(QXStrategy strategy, StrategyUsageDef def) : base(strategy, def) { }

    private protected override int DrawWait() => AI.Random.Range(8, 49);

    /// <summary>The race card is away while a card is set aside.</summary>
    private protected override bool CanStart => Control.CanDeploy(QXBattleCardSystem.RACE_CARD_INDEX);
    private protected override bool CanUse(int slot) => Control.CanDeploy(slot);
    private protected override void DoUse(int slot) => Control.DropOnRace(slot);
}
