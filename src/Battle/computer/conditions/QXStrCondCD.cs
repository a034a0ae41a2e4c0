namespace Quorvex.Battle;

/// <summary>Passes when some time has gone by.</summary>
public sealed class QXStrCondCD : QXStrategyCond
{
    internal override bool CheckCondition() => throw new NotImplementedException("I computer");
}
