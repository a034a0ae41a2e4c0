using AutoGen;

namespace Quorvex.Server;

/// <summary>
/// At the end of a season everybody gets the boxes of his arena, and those at the top of the ladder fall. The first request after
/// it renews everybody at once, so that the places are those of one moment.
/// </summary>
internal static class Seasons
{
    public static void Renew(Player player, World world)
    {
        CoreID[] running = KSAccountDataCenter.GetCurrentSeason() is { } season ? [season.ID] : [];
        if (running.AsSpan().SequenceEqual(player.Account.CurrentSeason)) return;
        var place = 0;
        foreach (var other in world.Players.Where(IsBehind).OrderByDescending(other => other.Account.Trophy).ToList())
            End(other.Account, ++place, isPerson: !world.Cast.Has(other.ID), running);
        if (player.Account.CurrentSeason is null or []) Begin(player.Account, running);

        bool IsBehind(Player other) => other.Account.CurrentSeason is [var last, ..] && !running.AsSpan().Contains(last);
    }

    private static void End(Account account, int place, bool isPerson, CoreID[] running)
    {
        account.PreviousSeasonTrophy = account.Trophy;
        account.PreviousSeasonHighestTrophy = account.CurrentSeasonHighestTrophy;
        account.PreviousSeasonRank = place;
        account.BestSeasonTrophy = Math.Max(account.BestSeasonTrophy, account.Trophy);
        account.BestSeasonRank = account.BestSeasonRank == 0 ? place : Math.Min(account.BestSeasonRank, place);
        var arena = KSArenaConfigDataCenter.GetArena(account.Trophy);
        // The first arena has no boxes yet.
        if (isPerson && arena > 0 && KSArenaConfigDataCenter.Arenas.FirstOrDefault(row => row.Arena == arena) is { } row)
        {
            (account.SeasonReward, account.SeasonChooseReward) = (row.ChestID, row.ChooseChestID);
            if (row.ResetTrophy != -1) account.Trophy = row.ResetTrophy;
        }
        Begin(account, running);
    }

    private static void Begin(Account account, CoreID[] running) =>
        (account.CurrentSeason, account.CurrentSeasonHighestTrophy) = (running, account.Trophy);
}
