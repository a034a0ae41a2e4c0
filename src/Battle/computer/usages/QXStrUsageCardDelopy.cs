namespace Quorvex.Battle;

/// <summary>Plays a card at the point that its position rule finds.</summary>
public class QXStrUsageCardDelopy : QXStrUsageCardSelect
{
    internal override bool CheckUsage() => throw new NotImplementedException("I computer");
    internal override void DoUse() => throw new NotImplementedException("I computer");
}
