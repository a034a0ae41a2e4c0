using AutoGen;

namespace Quorvex.Game;

/// <summary>Below what a free chest held: subscribers read of their diamonds in it, and others can subscribe.</summary>
public sealed class UIOpenChestSubscription : Component
{
    [Slot] private Label _ScriptionTip, m_ChestsLeft;
    [Slot] private Button _ScriptionBtn;

    /// <param name="chest">What was opened.</param>
    /// <param name="contents">What the subscription has added to it.</param>
    public void Assign(ChestConfig? chest, IReadOnlyList<ESubscriptionContent> contents)
    {
        var isSubscriber = contents.Contains(ESubscriptionContent.FreeChest);
        Node.Active = chest?.Type == UIFreeChest.FREE_CHEST_TYPE && (isSubscriber || IsOffered);
        _ScriptionTip.Text = isSubscriber ? QXLocalization.Get(KSGlobalString.SUBSCRIPTION_FREE_CHEST, Benefit?.Value2 ?? "") : QXLocalization.Get(KSGlobalString.SUBSCRIPTION_OFFER);
        m_ChestsLeft.Text = QXLocalization.Get(KSGlobalString.SUBSCRIPTION_CHESTS_LEFT, QXClient.Account?.SubscriptionFreeChest ?? 0);
        m_ChestsLeft.Node.Active = isSubscriber;
        _ScriptionBtn.Node.Active = !isSubscriber;
    }

    private static Subscription? Benefit => KSSubscriptionDataCenter.GetContent(ESubscriptionContent.FreeChest, checkExpire: false);

    private static bool IsOffered => QXClient.Account is { SubscriptionInitial: 0 } && Benefit is not null;
}
