namespace Quorvex.Game;

/// <summary>The chest that comes every few hours. Some of them gather while nobody opens them.</summary>
public sealed class UIFreeChest : Component
{
    public const int FREE_CHEST_TYPE = 0;

    private const string Status = "Status";

    [Slot] private Label _FreeCountdown, m_Count;
    [Slot] private Animator _PlayAnimator;
    [Slot] private ChestPrefab m_Chest;

    private DelayedCall? tick;

    /// <summary>Chests have come since then.</summary>
    public DateTime DailyFreeStart { get; private set; }

    /// <summary>One comes after so many; the player's arena may have none.</summary>
    public int FreeSeconds { get; private set; }

    public int FreeCountMax => KSGameConfigDataCenter.GConfig.ChestDailyFreeCountMax;

    public bool HasReward { get; private set; }

    public void Assign()
    {
        tick?.Cancel();
        if (QXClient.Account is not { } account)
            return;
        DailyFreeStart = KSChestConfigDataCenter.ConvertTimestamp(account.ChestDailyFreeStartDate);
        FreeSeconds = KSChestConfigDataCenter.GetUnlockSecs(FREE_CHEST_TYPE);
        tick = Call(1, Tick, every: 1);
        Tick();
    }

    public void OnGUIClick()
    {
        if (HasReward)
            UILobby.Instance?.OpenChest(0, EChestUnlockMode.DailyFreeOpen);
        else if (KSChestConfigDataCenter.GetArenaChestConfig(FREE_CHEST_TYPE) is { } chest)
            UILobby.Instance?.PopupArenaChestInfo((UiNode)Node, chest);
    }

    protected override void OnCreate()
    {
        m_Chest.ChestType = FREE_CHEST_TYPE;
        UILobby.Instance?.OnNetOpenChest.Add(done =>
        {
            if (done.mode == EChestUnlockMode.DailyFreeOpen)
                Assign();
        });
    }

    protected override void OnAppFocus(bool hasFocus)
    {
        if (hasFocus)
            Assign();
    }

    private void Tick()
    {
        var elapsed = (int)(Lookups.UtcNow - DailyFreeStart).TotalSeconds;
        var ready = FreeSeconds > 0 ? Math.Clamp(elapsed / FreeSeconds, 0, FreeCountMax) : 0;
        HasReward = ready > 0;
        _FreeCountdown.Text = HasReward ? QXLocalization.Get(KSGlobalString.OPEN)
            : FreeSeconds > 0 ? Text.Format(QXLocalization.Get(KSGlobalString.WAITING_TIME), KSGameTools.TimeSpan2String(TimeSpan.FromSeconds(FreeSeconds - elapsed % FreeSeconds), single: false))
            : "";
        m_Count.Text = $"{ready}";
        m_Count.Node.Parent!.Active = ready > 1;
        m_Chest.IsOpen = HasReward;
        _PlayAnimator.Set(Status, ready);
    }
}
