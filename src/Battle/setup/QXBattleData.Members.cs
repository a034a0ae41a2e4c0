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
        Level = LevelOf(account, type),
        Trophy = account.Trophy,
        Race = (KSGlobalEnum.RACE_TYPE)race,
        Subscribed = account.SubscriptionExpire > Lookups.UnixNow,
        Deck = [.. cards.Select(card => new QXNetCardData(card.Template, LevelOf(card, account, type), card.IsSPActivated))],
    };

    private static AutoGen.Guild? GuildOf(AutoGen.Account account) =>
        account.BelongGuild is [{ ID: not 0 } guild, ..] ? AutoGen.Guild.Resolve(guild.ID) : null;

    private static int LevelOf(AutoGen.CardEntity entity, AutoGen.Account account, MatchType type) =>
        AutoGen.Card.Resolve(entity.Template) is not { } card ? entity.Lv
        : KSLimitDataCenter.IsLimit(card.ID) ? LevelOf(account, type)
        : LevelIn(type, (KSGlobalEnum.CARD_RARITY)card.Rarity) ?? entity.Lv;

    /// <summary>Cores are as strong as common cards, or equal cards would make short work of a beginner's.</summary>
    private static int LevelOf(AutoGen.Account account, MatchType type) => LevelIn(type, KSGlobalEnum.CARD_RARITY.COMMON) ?? account.Level;

    /// <summary>The level that a kind of match gives to everybody.</summary>
    private static int? LevelIn(MatchType type, KSGlobalEnum.CARD_RARITY rarity) => type switch
    {
        MatchType.FixedCardLevelGame or MatchType.FixedCardLevelGame2v2 or MatchType.NonMatchGame => KSGameConfigDataCenter.GConfig.CompetitionLV(rarity),
        MatchType.MaxCardLevelGame or MatchType.MaxCardLevelGame2v2 => KSGameConfigDataCenter.GConfig.MaxLV(rarity),
        _ => null,
    };
}
