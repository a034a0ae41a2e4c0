using AutoGen;

namespace Quorvex.Server;

/// <summary>Brings everything dated of a player up to date. It runs before each of his requests; there are no timers.</summary>
public static class Upkeep
{
    public static void Run(Player player, World world, long now)
    {
        Dates.PullBack(player, now);
        // Another day than the last, be it an earlier one: clocks are put right, too.
        if (player.Account.BattleRewardValidTimesRefresh != Days.Tomorrow(now)) StartDay(player, world, now);
        else if (player.Account.Achievements is null) new Tasks(world, player).StartDay(now);
        if (player.Account.Streak2Expire is not 0 and var end && end <= now) player.Account.Streak2Expire = 0;
        // Nobody who plays already is sent to school.
        if (player.Account is { Trophy: > 0, TutorialRecord: null or "" }) player.Account.TutorialRecord = AllOfSchool();
        Donations.Refresh(player.Account, now);
        if (Guilds.Of(player.Account) is { } guild) new GuildChest(world, guild).Refresh(now);
        Seasons.Renew(player, world);
        GiveDiamonds(player, world, ESubscriptionContent.FirstSubscription);
        GiveDiamonds(player, world, ESubscriptionContent.Login);
    }

    private static string AllOfSchool() => string.Join(
        ',', CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.ChestConfig>().Where(chest => chest.IsTutorial).Select(chest => chest.SerialNumber));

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
        if (account.ChestDailyCrownCount == KSChestConfigDataCenter.CrownChestTaken) account.ChestDailyCrownCount = 0;
        if (account.LoginRepeatRefreshDate != Days.NextMonth(now))
        {
            account.LoginRepeatRefreshDate = Days.NextMonth(now);
            account.LoginRewardCount = 0;
        }
        if (account.SubscriptionExpire > now) Subscriptions.StartDay(account, now);
        new Shops(world, player, now).StartDay();
        new Tasks(world, player).StartDay(now);
        Morning.Keep(world, player, now);
    }
}
