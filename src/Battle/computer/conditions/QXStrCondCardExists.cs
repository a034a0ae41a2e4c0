namespace Quorvex.Battle;

/// <summary>Looks for cards in a player's hand.</summary>
public sealed class QXStrCondCardExists : QXStrategyCond
{
    internal override bool CheckCondition() => throw new NotImplementedException("I computer");
}
