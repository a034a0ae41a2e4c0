namespace Quorvex.Battle;

// Players with an account. Server and client make them of the same records.
public partial class QXBattleData
{
    /// <summary>A player as he goes into a battle.</summary>
    /// <param name="account">His account.</param>
    /// <param name="race">The deck's.</param>
    /// <param name="cards">His copies of the deck's cards.</param>
    /// <param name="type">The kind of match, which may give all cards other levels.</param>
    public static QXNetPlayerData MemberPlayer(AutoGen.Account account, int race, IEnumerable<AutoGen.CardEntity> cards, MatchType type) => new()
    {
        AccID = account.ID.ID,
        Name = account.PlayerName,
        GuildName = GuildOf(account)?.Name ?? "",
        GuildIcon = GuildOf(account)?.Icon ?? "",
        GuildIconBackground = GuildOf(account)?.IconBackground ?? "",
        Level = account.Level,
        Trophy = account.Trophy,
        Race = (KSGlobalEnum.RACE_TYPE)race,
        Subscribed = account.SubscriptionExpire > Lookups.UnixNow,
        Deck = [.. cards.Select(card => new QXNetCardData(card.Template, LevelOf(card, account, type), card.IsSPActivated))],
    };

    private static AutoGen.Guild? GuildOf(AutoGen.Account account) =>
        account.BelongGuild is [{ ID: not 0 } guild, ..] ? AutoGen.Guild.Resolve(guild.ID) : null;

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
