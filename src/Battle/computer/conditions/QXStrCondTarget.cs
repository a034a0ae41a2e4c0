namespace Quorvex.Battle;

/// <summary>Looks for a unit on the field.</summary>
public sealed class QXStrCondTarget : QXStrategyCond
{
    internal override bool CheckCondition() => throw new NotImplementedException("I computer");
}
