namespace Quorvex.Battle;

/// <summary>Compares goals.</summary>
public sealed class QXStrCondScore : QXStrCondBasicCount
{
    internal override bool CheckCondition() => throw new NotImplementedException("I computer");
}
