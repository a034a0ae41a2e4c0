using System.Collections;

namespace Quorvex.Game;

/// <summary>The chest for ten crowns a day. Those won since the last visit fly into its bar.</summary>
public sealed class UIWinChest : Component
{
    public const int WIN_CHEST_TYPE = 8;

    /// <summary>Says the same as <see cref="KSChestConfigDataCenter.CrownChestReady"/>.</summary>
    private const int ReadyToo = 200;
    private const string Status = "Status";

    [Slot] private Label _Time, m_Count;
    [Slot] private Image _Progress;
    [Slot] private Animator _PlayAnimator;
    [Slot] private ChestPrefab m_Chest;
    [Slot] private Node[] _PS;
    [Slot] private float _PSDelayTime = 0.5f;
    [Slot] private Sound m_CrownSound;

    private TaskHandle? flight;

    public bool HasReward { get; private set; }

    private static int Goal => KSGameConfigDataCenter.GConfig.ChestDailyCrownCountMax;

    public void Assign()
    {
        flight?.Stop();
        if (QXClient.Account is not { } account)
            return;
        var count = account.ChestDailyCrownCount;
        var refresh = KSChestConfigDataCenter.ConvertTimestamp(account.ChestDailyCrownRefreshDate);
        var isTaken = count == KSChestConfigDataCenter.CrownChestTaken && refresh > Lookups.UtcNow;
        HasReward = count is KSChestConfigDataCenter.CrownChestReady or ReadyToo;
        var (before, now) = (Prefs.Get(KSGlobalDefine.PLAYERPREFS_CACHE_WINCHEST_COUNT, 0), HasReward ? Goal : count == KSChestConfigDataCenter.CrownChestTaken ? 0 : count);
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_CACHE_WINCHEST_COUNT, now);

        m_Chest.IsOpen = HasReward;
        _PlayAnimator.Set(Status, HasReward ? 1 : 0);
        _Time.Node.Active = HasReward || isTaken;
        _Progress.Node.Parent!.Active = !_Time.Node.Active;
        _Time.Text = HasReward ? QXLocalization.Get(KSGlobalString.OPEN) : "";
        if (isTaken)
            _Time.Node.Get<UICountdown>()?.Run(refresh, Assign);
        else
            _Time.Node.Get<UICountdown>()?.Stop();
        PlayPS(now, Math.Min(before, now));
    }

    public void OnGUIClick()
    {
        if (HasReward)
        {
            KSAppsFlyer.Log("Complete Star Chest");
            UILobby.Instance?.OpenChest(0, EChestUnlockMode.DailyCrownOpen);
        }
        else if (KSChestConfigDataCenter.GetArenaChestConfig(WIN_CHEST_TYPE) is { } chest)
            UILobby.Instance?.PopupArenaChestInfo((UiNode)Node, chest);
    }

    /// <summary>Up to three crowns bring the bar from one count to another.</summary>
    public void PlayPS(int winCount, int cacheWinCount)
    {
        foreach (var crown in _PS)
            crown.Active = false;
        Fill(cacheWinCount);
        if (winCount > cacheWinCount)
            flight = StartTask(Fly(cacheWinCount, winCount));
    }

    protected override void OnCreate()
    {
        m_Chest.ChestType = WIN_CHEST_TYPE;
        UILobby.Instance?.OnNetOpenChest.Add(done =>
        {
            if (done.mode == EChestUnlockMode.DailyCrownOpen)
                Assign();
        });
    }

    protected override void OnAppFocus(bool hasFocus)
    {
        if (hasFocus)
            Assign();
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
            KSAudioManager.Instance?.PlaySound(m_CrownSound, 1);
        }
    }

    private void Fill(int count)
    {
        _Progress.Fill = (float)count / Goal;
        m_Count.Text = $"{count}/{Goal}";
    }
}
