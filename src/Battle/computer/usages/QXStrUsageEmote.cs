namespace Quorvex.Battle;

/// <summary>Shows an emote.</summary>
public sealed class QXStrUsageEmote : QXStrategyUsage
{
    internal override bool CheckUsage() => throw new NotImplementedException("I computer");
    internal override void DoUse() => throw new NotImplementedException("I computer");
}
