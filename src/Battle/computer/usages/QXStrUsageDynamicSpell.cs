namespace Quorvex.Battle;

/// <summary>Plays the spell that does most.</summary>
public class QXStrUsageDynamicSpell : QXStrUsageCardDelopy
{
    internal override bool CheckUsage() => throw new NotImplementedException("I computer");
    internal override void DoUse() => throw new NotImplementedException("I computer");
}
