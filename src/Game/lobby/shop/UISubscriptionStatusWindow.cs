namespace Quorvex.Game;

/// <summary>Whether the player is subscribed, and until when.</summary>
public sealed class UISubscriptionStatusWindow : UIAnimatedWindow
{
    /// <summary>So long a subscription counts as new.</summary>
    private const int FirstDays = 3 * 24 * 3600;

    [Slot] private Label m_CurrentStatusText, m_ExpiryText;
    [Slot] private Button m_InfoBtn, m_RestoreBtn;

    public override void OnAssignForeground()
    {
        base.OnAssignForeground();
        RefreshStatus();
    }

    public void OnInfoButtonClick() => UILobby.Instance?.ShowGenericInfoWindow(
        KSGlobalString.SUBSCRIPTION_TITLE, KSGlobalString.SUBSCRIPTION_TERMS, preferredSize: -1, (UiNode)m_InfoBtn.Node);

    public void OnRestoreButtonClick()
    {
        Close();
        UILobby.Instance?.RestoreSubscription();
    }

    private void RefreshStatus()
    {
        var now = Lookups.UnixNow;
        m_ExpiryText.Node.Active = KsIapHelper.IsAnySubscriptionActive();
        m_RestoreBtn.Node.Active = !m_ExpiryText.Node.Active;
        if (QXClient.Account is not { SubscriptionInitial: not 0 and var start, SubscriptionExpire: var end } || now < start || end < now)
        {
            m_CurrentStatusText.Text = QXLocalization.Get(KSGlobalString.SUBSCRIPTION_NONE);
            m_ExpiryText.Text = "";
            return;
        }
        m_CurrentStatusText.Text = QXLocalization.Get(now - start < FirstDays ? KSGlobalString.SUBSCRIPTION_NEW : KSGlobalString.SUBSCRIPTION_MONTH);
        m_ExpiryText.Text = $"{KSChestConfigDataCenter.ConvertTimestamp(end):yyyy'.'MM'.'dd}";
    }
}
