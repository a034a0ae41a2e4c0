namespace Quorvex.Battle;

/// <summary>Shows an emote.</summary>
public sealed class QXStrUsageEmote(QXStrategy strategy, StrategyUsageDef def) : QXStrategyUsage(strategy, def)
{
    internal override void FirstDo() => Control.Emote(Def.CardID);
}
