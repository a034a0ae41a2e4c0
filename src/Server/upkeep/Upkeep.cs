using AutoGen;

namespace Quorvex.Server;

/// <summary>Brings everything dated of a player up to date. It runs before each of his requests; there are no timers.</summary>
public static class Upkeep
{
    /// <summary>Counts of crowns with a meaning of their own.</summary>
    public const int CrownChestTaken = 10, CrownChestReady = 100;

    public static void Run(Player player, World world, long now)
    {
        // Another day than the last, be it an earlier one: clocks are put right, too.
        if (player.Account.BattleRewardValidTimesRefresh != Days.Tomorrow(now)) StartDay(player, world, now);
        if (player.Account.Streak2Expire is not 0 and var end && end <= now) player.Account.Streak2Expire = 0;
        Donations.Refresh(player.Account, now);
        if (Guilds.Of(player.Account) is { } guild) new GuildChest(guild).Refresh(now);
        RenewSeason(player);
        GiveDiamonds(player, world, ESubscriptionContent.FirstSubscription);
        GiveDiamonds(player, world, ESubscriptionContent.Login);
    }

    private static void GiveDiamonds(Player player, World world, ESubscriptionContent benefit)
    {
        if (Subscriptions.TryUse(player, benefit) is { } diamonds)
            new Rewards(world, player).Give(Goods.DiamondID, diamonds);
    }

    private static void StartDay(Player player, World world, long now)
    {
        var account = player.Account;
        account.BattleRewardValidTimesRefresh = account.StreakWinRefreshDate = Days.Tomorrow(now);
        account.BattleRewardValidTimes = account.StreakChestCount = 0;
        account.RewardedVideoAdCount_win = account.RewardedVideoAdCount_lose = 0;
        account.LoginRewardReceived = account.LoginRewardReceived_newbie = false;
        if (account.ChestDailyCrownCount == CrownChestTaken) account.ChestDailyCrownCount = 0;
        if (account.LoginRepeatRefreshDate != Days.NextMonth(now))
        {
            account.LoginRepeatRefreshDate = Days.NextMonth(now);
            account.LoginRewardCount = 0;
        }
        if (account.SubscriptionExpire > now) Subscriptions.StartDay(account, now);
        new Shops(world, player, now).StartDay();
    }

    /// <summary>At the end of a season those at the top of the ladder fall, and get something for having been there.</summary>
    private static void RenewSeason(Player player)
    {
        CoreID[] running = KSAccountDataCenter.GetCurrentSeason() is { } season ? [season.ID] : [];
        if (running.AsSpan().SequenceEqual(player.Account.CurrentSeason)) return;
        var account = player.Account;
        if (account.CurrentSeason is [_, ..])
        {
            account.PreviousSeasonTrophy = account.Trophy;
            account.PreviousSeasonHighestTrophy = account.CurrentSeasonHighestTrophy;
            account.BestSeasonTrophy = Math.Max(account.BestSeasonTrophy, account.Trophy);
            var arena = KSArenaConfigDataCenter.GetArena(account.Trophy);
            var left = KSArenaConfigDataCenter.GetResetTrophy(account.Trophy);
            if (left != -1 && KSArenaConfigDataCenter.Arenas.FirstOrDefault(row => row.Arena == arena) is { } row)
                (account.Trophy, account.SeasonReward, account.SeasonChooseReward) = (left, row.ChestID, row.ChooseChestID);
        }
        account.CurrentSeason = running;
        account.CurrentSeasonHighestTrophy = account.Trophy;
    }
}
