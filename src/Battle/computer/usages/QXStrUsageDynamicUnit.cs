namespace Quorvex.Battle;

/// <summary>Plays the unit that answers an enemy best.</summary>
public sealed class QXStrUsageDynamicUnit : QXStrUsageDynamicSpell
{
    internal override bool CheckUsage() => throw new NotImplementedException("I computer");
    internal override void DoUse() => throw new NotImplementedException("I computer");
}
