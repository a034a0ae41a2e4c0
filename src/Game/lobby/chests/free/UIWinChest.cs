namespace Quorvex.Game;

/// <summary>The chest for ten crowns a day. Those won since the last visit fly into its bar.</summary>
public sealed class UIWinChest() : UIGiftChest(WIN_CHEST_TYPE, EChestUnlockMode.DailyCrownOpen)
{
    public const int WIN_CHEST_TYPE = 8;

    /// <summary>Says the same as <see cref="KSChestConfigDataCenter.CrownChestReady"/>.</summary>
    private const int ReadyToo = 200;

    [Slot] private Image _Progress;
    [Slot] private Node[] _PS;
    [Slot] private float _PSDelayTime = 0.5f;
    [Slot] private Sound m_CrownSound;

    private TaskHandle? flight;
    private int shown = -1;

    private static int Goal => KSGameConfigDataCenter.GConfig.ChestDailyCrownCountMax;

    public override void Assign()
    {
        if (QXClient.Account is not { } account)
            return;
        var count = account.ChestDailyCrownCount;
        var refresh = KSChestConfigDataCenter.ConvertTimestamp(account.ChestDailyCrownRefreshDate);
        var isTaken = count == KSChestConfigDataCenter.CrownChestTaken && refresh > Lookups.UtcNow;
        Turn(count is KSChestConfigDataCenter.CrownChestReady or ReadyToo ? 1 : 0);
        _Time.Node.Active = HasReward || isTaken;
        _Progress.Node.Parent!.Active = !_Time.Node.Active;
        _Time.Text = HasReward ? QXLocalization.Get(KSGlobalString.OPEN) : "";
        if (isTaken)
            m_Clock.Run(refresh, Assign);
        else
            m_Clock.Stop();
        var now = HasReward ? Goal : count == KSChestConfigDataCenter.CrownChestTaken ? 0 : count;
        if (now == shown)
            return;
        shown = now;
        var before = Prefs.Get(KSGlobalDefine.PLAYERPREFS_CACHE_WINCHEST_COUNT, 0);
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_CACHE_WINCHEST_COUNT, now);
        PlayPS(now, Math.Min(before, now));
    }

    public override void OnGUIClick()
    {
        if (HasReward)
            KSAppsFlyer.Log("Complete Star Chest");
        base.OnGUIClick();
    }

    /// <summary>Up to three crowns bring the bar from one count to another.</summary>
    public void PlayPS(int winCount, int cacheWinCount)
    {
        flight?.Stop();
        foreach (var crown in _PS)
            crown.Active = false;
        Fill(cacheWinCount);
        if (winCount > cacheWinCount)
            flight = StartTask(Fly(cacheWinCount, winCount));
    }

    private IEnumerator Fly(int from, int to)
    {
        yield return new Seconds(1);
        var crowns = Math.Min(to - from, _PS.Length);
        for (var i = 1; i <= crowns; i++)
        {
            _PS[i - 1].Active = true;
            yield return new Seconds(_PSDelayTime);
            Fill(from + (to - from) * i / crowns);
            KSAudioManager.Instance?.PlaySound(m_CrownSound);
        }
    }

    private void Fill(int count)
    {
        _Progress.Fill = (float)count / Goal;
        m_Count.Text = $"{count}/{Goal}";
    }
}
