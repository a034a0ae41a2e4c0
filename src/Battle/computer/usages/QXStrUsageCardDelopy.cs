namespace Quorvex.Battle;

/// <summary>Plays a card at the point that its position rule finds.</summary>
public class QXStrUsageCardDelopy : QXStrUsageCardSelect
{
    private readonly QXStrategyPos? posStrategy;

    internal QXStrUsageCardDelopy(QXStrategy strategy, StrategyUsageDef def) : base(strategy, def)
    {
        if (def.PositionID == 0) return;
        if (AI.Sim.Content.Computer.Position(def.PositionID) is { } position) posStrategy = QXStrategyPos.Create(this, position);
        else AI.Sim.LogError($"QXStrUsageCardDelop [{strategy.Def.Record.ID}] CreateStrategyPos[{def.PositionID}] Miss...");
    }

    private protected override int DrawWait() => AI.Random.Range(8, 49);
    private protected sealed override bool CanUse(int slot) => Control.CanDeploy(slot);

    private protected sealed override void DoUse(int slot)
    {
        if (posStrategy?.DoChoosePos(slot) == true) Control.Deploy(slot, posStrategy.targetPos);
    }
}
