namespace Quorvex.Battle;

/// <summary>Shows an emote, but not the one that its partner has just shown.</summary>
public sealed class QXStrUsageEmote(QXStrategy strategy, StrategyUsageDef def) : QXStrategyUsage(strategy, def)
{
    internal override bool CheckUsage() => AI.Seats.ElementAtOrDefault(AI.PlayerID.Partner.Index)?.LastEmote != Def.CardID;
    internal override void FirstDo() => Control.Emote(Def.CardID);
}
