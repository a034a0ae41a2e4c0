/*
 * Invents a career for simulated players whose account shows no wins yet, so that wins, battles,
 * race figures and season results agree with their trophies. The public method walks the cast from
 * most trophies to fewest and gives blank accounts their place; the private one derives the
 * figures from trophies and luck and writes them.
 */
using System.Text.Json;

namespace Quorvex.Server;

/// <summary>What simulated players would have done on the way to their trophies, for their profiles and the boards.</summary>
internal static class Past
{
    private const int RaceCount = 3;

    /// <summary>Gives one to everybody who has none yet, also in worlds that are older than this.</summary>
    public static void Furnish(World world, IReadOnlyList<Player> cast)
    {
        var place = 0;
        foreach (var player in cast.OrderByDescending(player => player.Account.Trophy))
        {
            place++;
            // Furnishing sets at least 3 wins, so a second run leaves the account alone. Skipped
            // players still raise the place, which is thus the rank in the whole cast.
            if (player.Account.CareerWins == 0) Furnish(player.Account, Entrant.DeckOf(player)?.Race ?? 0, place, new(player.ID));
        }
    }

    private static void Furnish(AutoGen.Account account, int race, int place, KSRandom luck)
    {
        var trophy = account.Trophy;
        var wins = 3 + (trophy / 12) + luck.Range(0, 40);
        var (others, otherTrophies) = (new int[RaceCount], new int[RaceCount]);
        // The player's own race then takes what the others leave. With 100 wins, shares of 10, 5
        // and 8 and race 0, it gets 100 - 23 + 10 = 87, and the sum is 100 again.
        for (var other = 0; other < RaceCount; other++)
            (others[other], otherTrophies[other]) = (wins * luck.Range(3, 16) / 100, trophy * luck.Range(30, 85) / 100);
        (others[race], otherTrophies[race]) = (wins - others.Sum() + others[race], trophy);
        account.CareerWins = account.BattleCount = wins;
        account.BattleCount += wins * luck.Range(60, 95) / 100;
        account.FullCrownWins = wins * luck.Range(15, 40) / 100;
        account.RaceWins = JsonSerializer.Serialize(others);
        account.RaceTrophy = JsonSerializer.Serialize(otherTrophies);
        account.HighestTrophy = account.CurrentSeasonHighestTrophy = trophy + luck.Range(0, 60);
        account.PreviousSeasonTrophy = account.PreviousSeasonHighestTrophy = account.BestSeasonTrophy = trophy * 97 / 100;
        account.PreviousSeasonRank = account.BestSeasonRank = place;
        account.CurrentSeason = KSAccountDataCenter.GetCurrentSeason() is { } season ? [season.ID] : [];
    }
}
