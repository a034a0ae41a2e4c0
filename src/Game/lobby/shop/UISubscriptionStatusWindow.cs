using System.Collections;

namespace Quorvex.Game;

/// <summary>Whether the player is subscribed, and until when.</summary>
public sealed class UISubscriptionStatusWindow : UIAnimatedWindow
{
    /// <summary>So long a subscription counts as new.</summary>
    private const int FirstDays = 3 * 24 * 3600;

    private const float SearchTime = 1;

    [Slot] private Label m_CurrentStatusText, m_ExpiryText;
    [Slot] private Button m_InfoBtn, m_RestoreButton;

    public override void OnAssignForeground()
    {
        base.OnAssignForeground();
        RefreshStatus();
    }

    public void OnInfoButtonClick() => UILobby.Instance?.ShowGenericInfoWindow(
        KSGlobalString.SUBSCRIPTION_TITLE, KSGlobalString.SUBSCRIPTION_TERMS, preferredSize: -1, (UiNode)m_InfoBtn.Node);

    protected override void OnCreate()
    {
        base.OnCreate();
        m_RestoreButton.Click.Add(() => StartTask(CoRestoreSubscription()));
    }

    private IEnumerator CoRestoreSubscription()
    {
        if (UIMessage.Instance is not { } box || UILobby.Instance is not { } lobby)
            yield break;
        yield return box.Show(QXLocalization.Get(KSGlobalString.SUBSCRIPTION_SEARCH), SearchTime, waitOthers: false);
        if (KsIapHelper.CollectSubscription())
            lobby.BuyNTDShop_Pending();
        while (lobby.IsWorking)
            yield return null;
        if (!KsIapHelper.IsAnySubscriptionActive())
            box.Show(QXLocalization.Get(KSGlobalString.SUBSCRIPTION_NOT_FOUND), QXLocalization.Get(KSGlobalString.CONFIRM));
        RefreshStatus();
    }

    private void RefreshStatus()
    {
        m_RestoreButton.Node.Active = !KsIapHelper.IsAnySubscriptionActive();
        var now = Lookups.UnixNow;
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
