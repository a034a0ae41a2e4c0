namespace Quorvex.Game;

/// <summary>Whether the player is subscribed, and until when.</summary>
[Window("SUBSSTATUS_WINDOW")]
public sealed class UISubscriptionStatusWindow : UIAnimatedWindow
{
    /// <summary>So long a subscription counts as new.</summary>
    private const int FirstDays = 3 * 24 * 3600;

    [Slot] private Label m_CurrentStatusText, m_ExpiryText;
    [Slot] private Button m_InfoBtn;

    public static bool IsSubscribed => QXClient.Account is { SubscriptionInitial: not 0 and var start, SubscriptionExpire: var end } &&
        start <= Lookups.UnixNow && Lookups.UnixNow <= end;

    /// <summary>It can have ended since the last time.</summary>
    public override void OnAssignForeground()
    {
        base.OnAssignForeground();
        RefreshStatus();
    }

    public void OnInfoButtonClick() => UILobby.Instance?.ShowGenericInfoWindow(
        KSGlobalString.SUBSCRIPTION_TITLE, KSGlobalString.SUBSCRIPTION_TERMS, preferredSize: -1, (UiNode)m_InfoBtn.Node);

    protected override void OnCreate() => this.Follow(RefreshStatus);

    private void RefreshStatus()
    {
        var (start, end) = (QXClient.Account?.SubscriptionInitial ?? 0, QXClient.Account?.SubscriptionExpire ?? 0);
        m_ExpiryText.Node.Active = IsSubscribed;
        m_ExpiryText.Text = KSGameTools.Date2String(end);
        m_CurrentStatusText.Text = QXLocalization.Get(
            !IsSubscribed ? KSGlobalString.SUBSCRIPTION_NONE
            : Lookups.UnixNow - start < FirstDays ? KSGlobalString.SUBSCRIPTION_NEW : KSGlobalString.SUBSCRIPTION_MONTH);
    }
}
