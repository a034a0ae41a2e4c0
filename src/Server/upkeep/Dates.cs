using AutoGen;

namespace Quorvex.Server;

/// <summary>Puts right what a clock has left behind that was ahead: nobody waits longer for anything than its rule lets him wait.</summary>
internal static class Dates
{
    private static GameConfig Rules => KSGameConfigDataCenter.GConfig;

    /// <summary>Each date with the longest time that it can lie ahead, in seconds.</summary>
    private static readonly (string Field, Func<int> Longest)[] OfAccount =
    [
        (nameof(Account.ChestDailyFreeStartDate), static () => 0),
        (nameof(Account.FriendDelRefresh), static () => Days.Length),
        (nameof(Account.GuildDonateRefresh), static () => Rules.GuildDonateRefresh),
        (nameof(Account.GuildDonateRequestRefresh), static () => Rules.GuildDonateRequestRefresh),
        (nameof(Account.GuildWeekDonacionesRefresh), static () => 7 * Days.Length),
        (nameof(Account.ShopArenaPackRefreshDate), static () => 0),
        (nameof(Account.ShopChestOfferRefreshDate), static () => 0),
        (nameof(Account.Streak2Expire), static () => Rules.StreakWinTTL),
    ];

    public static void PullBack(Player player, long now)
    {
        foreach (var (field, longest) in OfAccount)
            PullBack(player.Account, field, now + longest());
        var (asked, latest) = (KSGuildCenter.RequestTimes(player.Account), (int)now + Rules.GuildDonateRequestRefresh);
        if (asked.Exists(time => time > latest)) player.Account.GuildDonateRequestLimit = string.Join(',', asked.Select(time => Math.Min(time, latest)));
        foreach (var chest in player.Held<ChestEntity>(player.Account.ChestList))
            PullBack(chest, nameof(chest.UnlockDate), now + (ChestConfig.Resolve(chest.Template)?.UnlockSecs ?? 0));
    }

    private static void PullBack(CoreObjectProxy record, string field, long latest)
    {
        if (record.getAttribute(field).ToInt32() > latest) record.setAttribute(field, (int)latest);
    }
}
