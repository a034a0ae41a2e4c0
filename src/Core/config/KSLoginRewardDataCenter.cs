namespace Quorvex;

/// <summary>A page of gifts for signing in. Gifts without a record are empty places.</summary>
public readonly record struct LoginRewardInfo(
    int CurrentIndex, IReadOnlyList<AutoGen.LoginRewardItem?> CurrentCycle, AutoGen.LoginRewardItem? NextItem, bool IsNewbieLoginReward);

/// <summary>Answers which gift for signing in is due. Newcomers have a calendar of their own beside the one that repeats.</summary>
public static class KSLoginRewardDataCenter
{
    public static bool IsCurrentlyHasRepeatLoginReward() => IsCurrentlyHasRepeatLoginReward(Lookups.Account);
    public static bool IsCurrentlyHasRepeatLoginReward(AutoGen.Account? account) =>
        account is { LoginRewardReceived: false } && account.LoginRewardCount < KSGameConfigDataCenter.GConfig.LoginRewardRepeatCount;

    public static bool IsCurrentlyHasNewbieLoginReward() => IsCurrentlyHasNewbieLoginReward(Lookups.Account);
    public static bool IsCurrentlyHasNewbieLoginReward(AutoGen.Account? account) =>
        account is { LoginRewardReceived_newbie: false }
        && account.LoginRewardCount_newbie < KSGameConfigDataCenter.GConfig.LoginRewardNewbieCount;

    /// <summary>The page with today's gift.</summary>
    public static LoginRewardInfo? GetCurrentInfo(int countOnScreen, bool isNewbieLoginReward) =>
        GetCurrentInfo(countOnScreen, isNewbieLoginReward, Lookups.Account);

    public static LoginRewardInfo? GetCurrentInfo(int countOnScreen, bool isNewbieLoginReward, AutoGen.Account? account)
    {
        if (account is null) return null;
        var config = KSGameConfigDataCenter.GConfig;
        var (received, count, first) = isNewbieLoginReward
            ? (account.LoginRewardCount_newbie, config.LoginRewardNewbieCount, config.LoginRewardNewbie)
            : (account.LoginRewardCount, config.LoginRewardRepeatCount, config.LoginRewardRepeat);
        var position = RepeatIndex(received, countOnScreen);
        var start = received - position;
        var end = Math.Min(start + countOnScreen, count);

        var page = new List<AutoGen.LoginRewardItem?>(countOnScreen);
        for (var day = start; day < end; day++)
            page.Add(AutoGen.LoginRewardItem.Resolve(first + day));
        // Newcomers also see what the next page begins with.
        var hasNext = received + 1 < (isNewbieLoginReward ? count : end);
        return new(position, page, hasNext ? AutoGen.LoginRewardItem.Resolve(first + received + 1) : null, isNewbieLoginReward);
    }

    public static int RepeatIndex(int index, int totalCount) => index % totalCount;
}
