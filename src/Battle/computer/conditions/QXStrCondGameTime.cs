namespace Quorvex.Battle;

/// <summary>Compares the time played.</summary>
public sealed class QXStrCondGameTime : QXStrategyCond
{
    internal override bool CheckCondition() => throw new NotImplementedException("I computer");
}
