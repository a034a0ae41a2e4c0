using AutoGen;

namespace Quorvex.Server;

/// <summary>Players as others see them, in every list and window.</summary>
public static class Views
{
    /// <summary>A player's profile. His deck comes beside it, as records.</summary>
    /// <param name="place">His place among all, from 1 on.</param>
    public static PlayerView Profile(Player player, int place)
    {
        var (account, guild, deck) = (player.Account, Guilds.Of(player.Account), DeckOf(player));
        return new()
        {
            PlayerID = player.ID,
            PlayerName = account.PlayerName,
            PlayerLv = account.Level,
            Trophy = account.Trophy,
            HighestTrophy = account.HighestTrophy,
            RaceTrophy = account.RaceTrophy,
            RaceWins = account.RaceWins,
            CareerWins = account.CareerWins,
            FullCrownWins = account.FullCrownWins,
            // Of those that arenas bring: he sees them beside the number of these.
            CollectCards = player.Cards.Count(static card => !KSLimitDataCenter.IsLimit(new(Card.Category, card.Template))),
            CurrentFavoriteCard = account.CurrentFavoriteCard is not 0 and var card ? card : FirstCard(player, deck),
            BattleDeck = deck is null ? [] : [deck.ID],
            CurrentSeason = account.CurrentSeason,
            CurrentSeasonHighestTrophy = account.CurrentSeasonHighestTrophy,
            CurrentSeasonRank = place - 1,
            PreviousSeasonTrophy = account.PreviousSeasonTrophy,
            PreviousSeasonHighestTrophy = account.PreviousSeasonHighestTrophy,
            PreviousSeasonRank = account.PreviousSeasonRank,
            BestSeasonTrophy = account.BestSeasonTrophy,
            BestSeasonRank = account.BestSeasonRank,
            BelongGuild = guild is null ? [] : [guild.ID],
            GuildName = guild?.Name ?? "",
            GuildIcon = guild?.Icon ?? "",
            GuildIconBackground = guild?.IconBackground ?? "",
            GuildIdentity = account.GuildIdentity,
            GuildDonaciones = account.GuildDonaciones,
            GuildWeekDonaciones = Donations.ThisWeek(player),
            LeagueJoinCount = account.LeagueJoinCount,
            LeagueRewardAmount = account.LeagueRewardAmount,
        };
    }

    /// <summary>The records that a profile names: the deck and its cards.</summary>
    public static IEnumerable<CoreObjectProxy> Deck(Player player) =>
        DeckOf(player) is { } deck ? player.Held<CardEntity>(deck.CardList).Prepend<CoreObjectProxy>(deck) : [];

    public static FriendListView Friend(Player player, long lastLogin)
    {
        var (account, guild) = (player.Account, Guilds.Of(player.Account));
        return new()
        {
            PlayerID = player.ID,
            PlayerName = account.PlayerName,
            PlayerLv = account.Level,
            Trophy = account.Trophy,
            LastLoginSecsBefore = SecondsSince(lastLogin),
            GuildID = guild?.SerialNumber ?? 0,
            GuildName = guild?.Name ?? "",
            GuildIcon = guild?.Icon ?? "",
            GuildIconBackground = guild?.IconBackground ?? "",
            GuildIdentity = account.GuildIdentity,
        };
    }

    public static RecommendView Referral(Player player, long lastLogin)
    {
        var (account, guild) = (player.Account, Guilds.Of(player.Account));
        return new()
        {
            PlayerID = player.ID,
            PlayerName = account.PlayerName,
            Trophy = account.Trophy,
            LastLoginSecsBefore = SecondsSince(lastLogin),
            GuildID = guild?.SerialNumber ?? 0,
            GuildName = guild?.Name ?? "",
            GuildIcon = guild?.Icon ?? "",
            GuildIconBackground = guild?.IconBackground ?? "",
        };
    }

    public static SLeaderboardInfo Row(Player player, int trophy, int climbed)
    {
        var guild = Guilds.Of(player.Account);
        return new()
        {
            accID = player.ID,
            name = player.Account.PlayerName,
            level = player.Account.Level,
            trophy = trophy,
            diffRank = climbed,
            guildID = guild?.SerialNumber ?? 0,
            guildName = guild?.Name ?? "",
            guildIcon = guild?.Icon ?? "",
            guildIconBack = guild?.IconBackground ?? "",
        };
    }

    public static LeaguePlayerView Member(Player player, int league, int group, int rank, int score)
    {
        var guild = Guilds.Of(player.Account);
        return new()
        {
            LeagueID = league,
            PlayerID = player.ID,
            PlayerName = player.Account.PlayerName,
            PlayerLv = player.Account.Level,
            Group = group,
            Rank = rank,
            Score = score,
            GuildID = guild?.SerialNumber ?? 0,
            GuildName = guild?.Name ?? "",
            GuildIcon = guild?.Icon ?? "",
            GuildIconBg = guild?.IconBackground ?? "",
        };
    }

    private static CardDeck? DeckOf(Player player) => Entrant.DeckOf(player) ?? player.Decks.FirstOrDefault();

    private static int FirstCard(Player player, CardDeck? deck) => player.Held<CardEntity>(deck?.CardList).FirstOrDefault()?.Template ?? 0;

    private static int SecondsSince(long moment) => (int)Math.Max(0, Lookups.UnixNow - moment);
}
