using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>What a match was good for beside its pay: tasks, the favourite card, crowns for the guild and for whoever invited the player.</summary>
internal static class MatchDeeds
{
    private const string Subject = "Plays";

    public static void Count(World world, Player player, Battle.GameRecord match, int seat, MatchOutcome outcome)
    {
        var tasks = new Tasks(world, player);
        foreach (var card in Played(match, seat))
            tasks.Count("play", 1, $"CR{card.Rarity}", $"CT{card.Type}");
        KeepFavourite(world, player, match, seat);
        if (outcome.Type == MatchType.NonMatchGame)
        {
            tasks.Count("duel");
            return;
        }
        tasks.Count("goal", outcome.Goals);
        if (outcome.IsWin)
            tasks.Count("win", 1, $"{outcome.Race}", match.PlayerCount == 4 ? "PAIR" : "",
                outcome.Goals >= KSGameConfigDataCenter.GConfig.MaxCrownCount ? "FLAWLESS" : "");
        if (Guilds.Of(player.Account) is { } guild) new GuildChest(world, guild).AddCrowns(player.ID, outcome.Goals);
        new Referrals(world, player).Score(outcome.Goals);
        if (outcome.Type == MatchType.LeagueGame) new Leagues(world).Score(player, outcome);
    }

    private static IEnumerable<AutoGen.Card> Played(Battle.GameRecord match, int seat)
    {
        var deck = match.Players.Players[seat].Deck;
        foreach (var turn in match.Turns)
            for (var i = 0; i < turn.Count; i++)
                if (turn[i] is { ActionType: KSLSAction.CardDeploy or KSLSAction.CardCast } action && action.PlayerID.Index == seat
                    && action.CasterCard.Index < deck.Count && AutoGen.Card.Resolve(deck[action.CasterCard.Index].ID) is { } card)
                    yield return card;
    }

    private static void KeepFavourite(World world, Player player, Battle.GameRecord match, int seat)
    {
        var plays = Memo.Read<Dictionary<int, int>>(player, Subject);
        foreach (var card in Played(match, seat))
            plays[card.SerialNumber] = plays.GetValueOrDefault(card.SerialNumber) + 1;
        if (plays.Count == 0) return;
        Memo.Write(world, player, Subject, plays);
        player.Account.CurrentFavoriteCard = plays.MaxBy(card => card.Value).Key;
    }
}
