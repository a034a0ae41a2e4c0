namespace Quorvex.Battle;

/// <summary>Compares a player's crystals.</summary>
public sealed class QXStrCondResource : QXStrCondBasicCount
{
    internal override bool CheckCondition() => throw new NotImplementedException("I computer");
}
