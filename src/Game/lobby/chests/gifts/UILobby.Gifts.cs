namespace Quorvex.Game;

/// <summary>What the game gives by itself, to players who have time for it.</summary>
public sealed partial class UILobby
{
    /// <summary>Seconds for the chest of a watched video to come.</summary>
    private const double VideoPatience = 10;

    /// <summary>Seconds after which a new gift is seen.</summary>
    private const double GiftPause = 1;

    /// <summary>Takes one of the rewards of the last season.</summary>
    public bool SeasonChooseReward(ESeasonRewardType type, int chooseIdx) =>
        DoWork(() => QXClient.SeasonReward(type, chooseIdx), ClientErrors.SeasonRenew);

    /// <summary>Opens the chest for wins in a row.</summary>
    public bool OpenStreakChest() => DoWork(QXClient.OpenStreakWinChest, ClientErrors.StreakChest);

    /// <summary>Takes the gift of the day, for the calendar that shows it.</summary>
    /// <param name="isNewbie">Of the newcomers' calendar.</param>
    /// <param name="showsChest">Whether a chest is opened in its own window.</param>
    internal static IEnumerator TakeLoginGift(bool isNewbie, bool showsChest)
    {
        QXClient.showOpenChestWindow = showsChest;
        using var end = new AtEnd(static () => QXClient.showOpenChestWindow = true);
        yield return Request(() => QXClient.LoginRewardSync(isNewbie), ClientErrors.GetChestInfo);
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

    /// <summary>
    /// Gifts come as long as there are any: at midnight, too. Those of a start come at once; later ones wait for their turn, and guides for
    /// theirs behind them.
    /// </summary>
    private IEnumerator InitialPipe()
    {
        Leisure.IsWelcome = Order is Welcome;
        ShowStreak();
        StartTask(Do_ShowADRewardWindow());
        m_Guide.Live()?.Run();
        while (true)
        {
            if (ShowsCalendars)
                yield return Do_ShowLoginRewardWindow();
            yield return Do_ShowSeasonRewardWindow();
            yield return InitialStreakWins();
            Leisure.IsWelcome = false;
            yield return new Seconds(GiftPause);
        }
    }

    private IEnumerator Do_ShowLoginRewardWindow()
    {
        if (KSLoginRewardDataCenter.IsCurrentlyHasNewbieLoginReward())
            yield return Give<NewbieLoginRewardWindow>(static window => window.Show(isNewbieLoginReward: true));
        if (KSLoginRewardDataCenter.IsCurrentlyHasRepeatLoginReward())
            yield return Give<MonthlyLoginRewardWindow>(static window => window.Show(isNewbieLoginReward: false));
    }

    private IEnumerator? Do_ShowSeasonRewardWindow() => UISeasonReward.HasChooseReward || UISeasonReward.HasReward
        ? Give<UISeasonReward>(static window => window.Assign()) : null;

    /// <summary>The player has seen a video after the last match. Its chest is his at once; it is shown as a list, and opened only where that is worth it.</summary>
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
        }
        finally
        {
            QXClient.showOpenChestWindow = true;
        }
        var (chest, rewards) = (QXClient.ChestResult, RewardList.Of(QXClient.ChestResult));
        UIADRewardWindow? shown = null;
        yield return Give<UIADRewardWindow>(window => (shown = window).ShowReward(result.PreviewAdRewards, rewards), isAwaited: true);
        if (shown is { ShowChestOpen: true })
            ShowOpenChestWindow(chest);
    }

    /// <summary>Gives the chest for wins in a row, or tells of it once.</summary>
    private IEnumerator? InitialStreakWins() => QXClient.Account is { } account
        && (account.StreakChest != 0 || (account.Streak2Expire > Lookups.UnixNow && !Prefs.Has(KSGlobalDefine.PLAYERPREFS_HAS_STREAK_TIP)))
        ? Give<UIStreakChestWindow>(static window => window.Show()) : null;

    /// <summary>Shows how long the chest for wins in a row can be won.</summary>
    private static void ShowStreak()
    {
        if (QXClient.Account is not { StreakChest: 0 } account || account.Streak2Expire <= Lookups.UnixNow)
            return;
        if (AutoGen.ChestConfig.Resolve(KSGameConfigDataCenter.GConfig.StreakWinChestStart) is { } chest)
            UITownPage.Instance?.ShowCountdown(account.Streak2Expire, chest.Type);
        UITownPage.Instance?.ShowMatchVFX(true);
    }

    /// <summary>Shows a gift when the player has time for it, and waits until it is taken.</summary>
    private IEnumerator Give<T>(Action<T> show, bool isAwaited = false) where T : UIGenericWindow
    {
        var isNext = Leisure.IsAmidGifts;
        yield return Leisure.WaitForTurn(isAwaited);
        yield return ShowUntilClosed<T>(window =>
        {
            show(window);
            if (!isNext || !Leisure.IsWelcome)
                Leisure.Introduce();
        });
        while (IsRevealing)
            yield return null;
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
