namespace Quorvex.Battle;

/// <summary>Sets a card aside with the human race card.</summary>
public sealed class QXStrUsageAmbush : QXStrUsageCardSelect
{
    internal override bool CheckUsage() => throw new NotImplementedException("I computer");
    internal override void DoUse() => throw new NotImplementedException("I computer");
}
