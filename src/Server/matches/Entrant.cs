using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>A player as he goes into a match: his chosen deck, at the levels that this kind of match allows.</summary>
internal static class Entrant
{
    /// <summary>The deck that the player has chosen; none unless it is complete.</summary>
    public static AutoGen.CardDeck? DeckOf(Player player) =>
        player.Account is { DeckList: { } decks, Deck: var chosen } && (uint)chosen < (uint)decks.Length
            && player.Records.GetValueOrDefault(decks[chosen]) is AutoGen.CardDeck { CardList.Length: KSGlobalDefine.MAX_DECK_CARDS } deck ? deck : null;

    public static QXNetPlayerData Of(Player player, MatchType type)
    {
        var (account, deck, guild) = (player.Account, DeckOf(player), Guilds.Of(player.Account));
        return new()
        {
            AccID = player.ID,
            Name = account.PlayerName,
            GuildName = guild?.Name ?? "",
            GuildIcon = guild?.Icon ?? "",
            GuildIconBackground = guild?.IconBackground ?? "",
            Level = account.Level,
            Trophy = account.Trophy,
            Race = (KSGlobalEnum.RACE_TYPE)(deck?.Race ?? 0),
            Subscribed = account.SubscriptionExpire > Lookups.UnixNow,
            Deck =
            [
                .. player.Held<AutoGen.CardEntity>(deck?.CardList)
                    .Select(card => new QXNetCardData(card.Template, LevelOf(card, account, type), card.IsSPActivated)),
            ],
        };
    }

    private static int LevelOf(AutoGen.CardEntity entity, AutoGen.Account account, MatchType type)
    {
        if (AutoGen.Card.Resolve(entity.Template) is not { } card) return entity.Lv;
        if (KSLimitDataCenter.IsLimit(card.ID)) return account.Level;
        return type switch
        {
            MatchType.FixedCardLevelGame or MatchType.FixedCardLevelGame2v2 or MatchType.NonMatchGame =>
                KSGameConfigDataCenter.GConfig.CompetitionLV((KSGlobalEnum.CARD_RARITY)card.Rarity),
            MatchType.MaxCardLevelGame or MatchType.MaxCardLevelGame2v2 => card.MaxLV,
            _ => entity.Lv,
        };
    }
}
