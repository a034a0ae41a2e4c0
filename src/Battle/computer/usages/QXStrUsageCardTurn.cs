namespace Quorvex.Battle;

/// <summary>Turns a card.</summary>
public sealed class QXStrUsageCardTurn : QXStrUsageCardSelect
{
    internal override bool CheckUsage() => throw new NotImplementedException("I computer");
    internal override void DoUse() => throw new NotImplementedException("I computer");
}
