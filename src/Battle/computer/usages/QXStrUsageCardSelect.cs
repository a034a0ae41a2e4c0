namespace Quorvex.Battle;

/// <summary>Selects a card.</summary>
public class QXStrUsageCardSelect : QXStrategyUsage
{
    internal override bool CheckUsage() => throw new NotImplementedException("I computer");
    internal override void DoUse() => throw new NotImplementedException("I computer");
}
