using AutoGen;
using static Quorvex.Game.UIChestItem;

namespace Quorvex.Game;

/// <summary>Tells of a chest in its slot, and offers the ways to open it.</summary>
[Window("CHEST_UNLOCK_WINDOW")]
public sealed class UIChestUnlockWindow : UIAnimatedWindow
{
    private const float RowHeight = 122;

    /// <summary>Lines of facts that the template has room for.</summary>
    private const int UsualLines = 2;

    [Slot] private UIChestInfo _ChestInfo;
    [Slot] private UiNode _ChanceOfDummy;

    // One of them arranges the buttons.
    [Slot] private UIActivate _StatusLock, _StatusCooldown, _StatusOtherChestCountdown;
    [Slot] private Label _SpeedUpText, _Countdown, m_Length;

    // The video that shortens the wait.
    [Slot] private Node m_Video, _goAdSpeedUpInfo, _goAdSpeedUpDone;
    [Slot] private Label m_TextAdSpeedUpInfo;
    [Slot] private Button m_BtnAdSpeedUp;

    // What subscribers have.
    [Slot] private Node _Subscription;
    [Slot] private Label _ChestSpeedUp, _ChestSpeedUpLabel, _SubscriptionTimer;
    [Slot] private Button m_SpeedUp;

    private UiNode frame = null!;
    private float height;
    private CoreID shown;

    /// <summary>The slot whose chest is shown.</summary>
    public UIChestItem? Target { get; private set; }

    /// <summary>Closes the window when there is nothing to unlock.</summary>
    public void Show(UIChestItem target)
    {
        (Target, shown) = (target, target.ID);
        if (target is not { Data: { } chest, LockState: ELockState.LOCK or ELockState.COOLDOWN })
        {
            Close();
            return;
        }
        m_TitleText?.Text = QXLocalization.Get(chest.NameID);
        _ChestInfo.Assign(chest.ID);
        m_Length.Text = "<sprite=clock> " + KSGameTools.TimeSpan2String(TimeSpan.FromSeconds(chest.UnlockSecs));
        Show();
        Refresh();
    }

    public void OnGUIUnlock()
    {
        if (Target is not { Data: not null } target)
            return;
        if (UILobby.Instance?.ChestWindow is { IsCounting: true })
            UIMessage.Tell(KSGlobalString.OTHER_CHEST_COUNTDOWN_ONGOING);
        else
            UILobby.Instance?.UnlockChest(target.ID.ID, EChestUnlockMode.StartCountdown);
    }

    public void OnGUIPayToOpen()
    {
        if (Target is not { Data: not null, LockState: not ELockState.FINISHED } target)
            return;
        Close();
        if (QXClient.Account?.Diamond < target.NeedStone)
            UILobby.Instance?.ShowBuyStoneWindow();
        else
            UILobby.Instance?.OpenChest(target.ID.ID, EChestUnlockMode.PayToOpen);
    }

    public void OnGUISubscriptionSpeedUp()
    {
        if (Target is not { Data: not null, LockState: not ELockState.FINISHED } target)
            return;
        if (KSSubscriptionDataCenter.GetContent(ESubscriptionContent.ChestSpeedUp, checkExpire: true) is null)
            UIMessage.Hint(KSGlobalString.SUBSCRIPTION_NO_SPEED_UP);
        else
            UILobby.Instance?.OpenChest(target.ID.ID, EChestUnlockMode.SubscriptionSpeedUp);
    }

    public void OnGUIUnlockSpeedUp()
    {
        if (Target is { Data: not null } target)
            UILobby.Instance?.WatchChestSpeedUpAd(target.ID.ID);
    }

    public void OnGUIShowChanceOf()
    {
        if (Target is { Data: { } chest })
            UILobby.Instance?.PopupChanceOfChest(_ChanceOfDummy, chest);
    }

    /// <summary>Prices fall and times run while one looks at them. When there is nothing left to unlock, the window goes.</summary>
    internal void Refresh()
    {
        if (Target is not { } target || !Node.Active)
            return;
        if (target.ID != shown || target.LockState is not (ELockState.LOCK or ELockState.COOLDOWN))
        {
            if (isShown)
                Close();
            return;
        }
        (target.LockState == ELockState.COOLDOWN ? _StatusCooldown
            : UILobby.Instance?.ChestWindow is { IsCounting: true } ? _StatusOtherChestCountdown : _StatusLock).Execute();
        _Countdown.Text = QXLocalization.Get(KSGlobalString.UNLOCK_TIME, KSGameTools.TimeSpan2String(target.Left));
        _SpeedUpText.Text = KSGameTools.Price(target.NeedStone, QXClient.Account?.Diamond, "1");
        ShowVideo(target);
        ShowSubscription(target);
        var rows = (m_Video.Active ? 1 : 0) + (_Subscription.Active ? 1 : 0) + _ChestInfo.Lines - UsualLines;
        frame.Size = frame.Size with { Y = height + RowHeight * rows };
    }

    protected override void OnCreate()
    {
        frame = (UiNode)AnimationRoot;
        height = frame.Size.Y;
        Call(1, Refresh, every: 1);
    }

    private void ShowVideo(UIChestItem target)
    {
        m_Video.Active = target is { ADUnlockNum: > 0, ADUnlockSecs: > 0 } && KSADManager.IsActive;
        m_TextAdSpeedUpInfo.Text = QXLocalization.Get(
            KSGlobalString.CHEST_VIDEO_SAVES, KSGameTools.TimeSpan2String(TimeSpan.FromSeconds(target.ADUnlockSecs)));
        m_BtnAdSpeedUp.Interactable = target.LockState == ELockState.COOLDOWN && KSADManager.Instance?.IsAdAvailable() == true;
        _goAdSpeedUpInfo.Active = target.ADUnlockTimes < target.ADUnlockNum;
        _goAdSpeedUpDone.Active = !_goAdSpeedUpInfo.Active;
    }

    private void ShowSubscription(UIChestItem target)
    {
        _Subscription.Active = false;
        if (target.LockState != ELockState.COOLDOWN || QXClient.Account is not { } account || account.SubscriptionExpire <= Lookups.UnixNow ||
            KSSubscriptionDataCenter.GetContent(ESubscriptionContent.ChestSpeedUp, checkExpire: false) is not { } benefit)
            return;
        _Subscription.Active = true;
        _ChestSpeedUp.Text = $"{account.SubscriptionChestSpeedUp}/{benefit.Value1}";
        m_SpeedUp.Interactable = account.SubscriptionChestSpeedUp > 0;
        _ChestSpeedUpLabel.Text = QXLocalization.Get(RecordTexts.TryNumber(benefit.Value2, out var seconds) && target.Left.TotalSeconds <= seconds
            ? KSGlobalString.SUBSCRIPTION_CHEST_SPEED_UP_1 : KSGlobalString.SUBSCRIPTION_CHEST_SPEED_UP);
        var refresh = KSChestConfigDataCenter.ConvertTimestamp(account.SubscriptionRefresh) - Lookups.UtcNow;
        _SubscriptionTimer.Text = refresh > TimeSpan.Zero
            ? QXLocalization.Get(KSGlobalString.SUBSCRIPTION_REFRESH, KSGameTools.TimeSpan2String(refresh)) : "";
    }
}
