using System.Collections;

namespace Quorvex.Game;

/// <summary>What the game gives by itself. After each log-in one thing follows the other, beside what the player does.</summary>
public sealed partial class UILobby
{
    /// <summary>Seconds for the chest of a watched video to come.</summary>
    private const double VideoPatience = 10;

    /// <summary>Takes one of the rewards of the last season.</summary>
    public bool SeasonChooseReward(ESeasonRewardType type, int chooseIdx) => DoWork(Do_SeasonChooseReward(type, chooseIdx));

    /// <summary>Opens the chest for wins in a row.</summary>
    public bool OpenStreakChest() => DoWork(Do_OpenStreakChest());

    /// <summary>Takes the gift of the day, for the calendar that shows it.</summary>
    /// <param name="isNewbie">Of the newcomers' calendar.</param>
    /// <param name="showsChest">Whether a chest is opened in its own window.</param>
    internal static IEnumerator TakeLoginGift(bool isNewbie, bool showsChest)
    {
        var claim = Ask(() => QXClient.LoginRewardSync(isNewbie));
        try
        {
            QXClient.showOpenChestWindow = showsChest;
            yield return claim;
        }
        finally
        {
            QXClient.showOpenChestWindow = true;
        }
        claim.IsRefused(ClientErrors.GetChestInfo);
    }

    /// <summary>Shows shards that were bought beside those that the player had.</summary>
    public void ShowZodiacScrapWindow(AutoGen.ItemEntity? entity)
    {
        if (UIWindowManager.LoadWindow<UIZodiacScrapWindow>() is not { } window)
            return;
        window.Show();
        window.Assign(entity);
    }

    /// <summary>Newcomers are led to their first match before anything else; their calendars can wait.</summary>
    internal static bool ShowsCalendars => QXClient.Account is { BattleCount: > 0 };

    private IEnumerator InitialPipe()
    {
        if (ShowsCalendars)
            yield return Do_ShowLoginRewardWindow();
        yield return Do_ShowSeasonRewardWindow();
        yield return Do_ShowADRewardWindow();
        yield return InitialStreakWins();
        m_Guide.Live()?.Run();
    }

    private static IEnumerator Do_ShowLoginRewardWindow()
    {
        if (KSLoginRewardDataCenter.IsCurrentlyHasNewbieLoginReward())
            yield return ShowUntilClosed<NewbieLoginRewardWindow>(static window => window.Show(isNewbieLoginReward: true));
        if (KSLoginRewardDataCenter.IsCurrentlyHasRepeatLoginReward())
            yield return ShowUntilClosed<MonthlyLoginRewardWindow>(static window => window.Show(isNewbieLoginReward: false));
    }

    private IEnumerator Do_ShowSeasonRewardWindow()
    {
        if (!UISeasonReward.HasChooseReward && !UISeasonReward.HasReward)
            yield break;
        yield return ShowUntilClosed<UISeasonReward>(static window => window.Assign());
        while (IsRevealing)
            yield return null;
    }

    /// <summary>The player has seen a video after the last match. Its chest is shown here as a list, and opened only where that is worth it.</summary>
    private IEnumerator Do_ShowADRewardWindow()
    {
        if (!KSDataCache.TryPopCache<QXMatchAdResult>(KSGlobalDefine.PLAYERPREFS_MATCH_AD_RESULT, out var result) || result is not { Watched: true })
            yield break;
        (QXClient.showOpenChestWindow, QXClient.gotChestInfo) = (false, false);
        try
        {
            var ask = Ask(static () => QXClient.RewardedVideoAdSync(ESaveForAdsType.ESFAT_WIN));
            yield return ask;
            if (ask.isError)
            {
                Log.Error($"op is not succeed, error = {ask.error}");
                yield break;
            }
            for (var end = Clock.Real + VideoPatience; !QXClient.gotChestInfo;)
            {
                if (Clock.Real > end)
                    yield break;
                yield return null;
            }
            var chest = QXClient.ChestResult;
            UIADRewardWindow? shown = null;
            yield return ShowUntilClosed<UIADRewardWindow>(window => (shown = window).ShowReward(result.PreviewAdRewards, RewardList.Of(chest)));
            if (shown is { ShowChestOpen: true })
                ShowOpenChestWindow(chest);
            while (IsRevealing)
                yield return null;
        }
        finally
        {
            QXClient.showOpenChestWindow = true;
        }
    }

    /// <summary>Gives the chest for wins in a row, or shows how long the next one can be won.</summary>
    private static IEnumerator InitialStreakWins()
    {
        if (QXClient.Account is not { } account)
            yield break;
        if (account.StreakChest != 0)
        {
            yield return Do_ShowStreakChestWindow();
            yield break;
        }
        if (account.Streak2Expire <= Lookups.UnixNow)
            yield break;
        if (!Prefs.Has(KSGlobalDefine.PLAYERPREFS_HAS_STREAK_TIP))
            yield return Do_ShowStreakChestWindow();
        if (AutoGen.ChestConfig.Resolve(KSGameConfigDataCenter.GConfig.StreakWinChestStart) is { } chest)
            UITownPage.Instance?.ShowCountdown(account.Streak2Expire, chest.Type);
        UITownPage.Instance?.ShowMatchVFX(true);
    }

    private static IEnumerator Do_ShowStreakChestWindow() =>
        ShowUntilClosed<UIStreakChestWindow>(static window => window.Show());

    private static IEnumerator Do_OpenStreakChest()
    {
        var ask = Ask(QXClient.OpenStreakWinChest);
        yield return ask;
        ask.IsRefused(ClientErrors.StreakChest);
    }

    private static IEnumerator Do_SeasonChooseReward(ESeasonRewardType type, int chooseIdx)
    {
        var ask = Ask(() => QXClient.SeasonReward(type, chooseIdx));
        yield return ask;
        ask.IsRefused(ClientErrors.SeasonRenew);
    }

    /// <summary>Opens a window, and waits until the player has closed it.</summary>
    internal static IEnumerator ShowUntilClosed<T>(Action<T> show) where T : UIGenericWindow
    {
        T? shown = null;
        yield return Open<T>(window => show(shown = window));
        while (shown is { isShown: true })
            yield return null;
    }
}
