using AutoGen;

namespace Quorvex.Game;

/// <summary>Thanks subscribers for the diamonds that they find in free chests.</summary>
public sealed class UIOpenChestSubscription : Component
{
    [Slot] private Label _ScriptionTip, _ScriptionBtn;

    /// <param name="contents">What the subscription has added to a chest.</param>
    public void Assign(IReadOnlyList<ESubscriptionContent> contents)
    {
        Node.Active = contents.Contains(ESubscriptionContent.FreeChest);
        _ScriptionTip.Text = QXLocalization.Get(KSGlobalString.SUBSCRIPTION_FREE_CHEST);
        _ScriptionBtn.Text = Text.Format(QXLocalization.Get(KSGlobalString.SUBSCRIPTION_CHESTS_LEFT), QXClient.Account?.SubscriptionFreeChest ?? 0);
    }
}
