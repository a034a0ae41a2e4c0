namespace Quorvex.Game;

/// <summary>Whether the player is subscribed, and until when.</summary>
[Window("SUBSSTATUS_WINDOW")]
public sealed class UISubscriptionStatusWindow : UIAnimatedWindow
{
    /// <summary>So long a subscription counts as new.</summary>
    private const int FirstDays = 3 * 24 * 3600;

    private const float SearchTime = 1;

    [Slot] private Label m_CurrentStatusText, m_ExpiryText;
    [Slot] private Button m_InfoBtn, m_RestoreButton;

    /// <summary>It can have ended since the last time.</summary>
    public override void OnAssignForeground()
    {
        base.OnAssignForeground();
        RefreshStatus();
    }

    public void OnInfoButtonClick() => UILobby.Instance?.ShowGenericInfoWindow(
        KSGlobalString.SUBSCRIPTION_TITLE, KSGlobalString.SUBSCRIPTION_TERMS, preferredSize: -1, (UiNode)m_InfoBtn.Node);

    protected override void OnCreate()
    {
        this.Follow(RefreshStatus);
        m_RestoreButton.Click.Add(() => StartTask(CoRestoreSubscription()));
    }

    private IEnumerator CoRestoreSubscription()
    {
        if (UILobby.Instance is not { } lobby)
            yield break;
        yield return UIMessage.Note(KSGlobalString.SUBSCRIPTION_SEARCH, SearchTime);
        if (KsIapHelper.CollectSubscription())
            lobby.BuyNTDShop_Pending();
        while (lobby.IsWorking)
            yield return null;
        if (!KsIapHelper.IsAnySubscriptionActive())
            UIMessage.Tell(KSGlobalString.SUBSCRIPTION_NOT_FOUND);
    }

    private void RefreshStatus()
    {
        var now = Lookups.UnixNow;
        var (start, end) = (QXClient.Account?.SubscriptionInitial ?? 0, QXClient.Account?.SubscriptionExpire ?? 0);
        var isSubscribed = start != 0 && start <= now && now <= end;
        (m_ExpiryText.Node.Active, m_RestoreButton.Node.Active) = (isSubscribed, !isSubscribed);
        m_ExpiryText.Text = KSGameTools.Date2String(end);
        m_CurrentStatusText.Text = QXLocalization.Get(
            !isSubscribed ? KSGlobalString.SUBSCRIPTION_NONE : now - start < FirstDays ? KSGlobalString.SUBSCRIPTION_NEW : KSGlobalString.SUBSCRIPTION_MONTH);
    }
}
