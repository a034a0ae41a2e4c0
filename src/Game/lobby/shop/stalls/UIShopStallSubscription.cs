using AutoGen;

namespace Quorvex.Game;

/// <summary>Sells the subscription, and tells how long it lasts.</summary>
public sealed class UIShopStallSubscription : Component
{
    private const double PollTime = 3;

    [Slot] private Button m_Buy;
    [Slot] private Label _Title, _StatusLabel, _EndTime;

    // In the order of ESubscriptionContent.
    [Slot] private Node[] _SubscriptionDesc;

    private ShopArticle? article;

    public void Assign()
    {
        article = KSShopConfigDataCenter.GetShopList(EShopType.Subscription) is [var entry, ..] ? new(EShopType.Subscription, entry) : null;
        Node.Active = article is not null;
        if (KSShopConfigDataCenter.GetShop(EShopType.Subscription)?.TitleID is [var title, ..])
            _Title.Text = QXLocalization.Get(title.ID);
        foreach (var content in Enum.GetValues<ESubscriptionContent>())
            if ((int)content < _SubscriptionDesc.Length)
                _SubscriptionDesc[(int)content].Active = KSSubscriptionDataCenter.GetContent(content, checkExpire: false) is not null;
        Show();
    }

    public void OnGUIClickBuy()
    {
        if (article is not null && !KsIapHelper.IsAnySubscriptionActive())
            UILobby.Instance?.BuyShop(article.Shop, article.ID, 1);
    }

    public void OnGUIRenewal() => UILobby.Instance?.ShowRenewalDescWindow();

    /// <summary>Terms and privacy stand in one window.</summary>
    public void OnGUIUsertem() => UILobby.Instance?.ShowUsertermWindow();

    protected override void OnCreate() => Call(PollTime, Show, every: PollTime);

    /// <summary>It can begin and end while one looks at it.</summary>
    private void Show()
    {
        if (article is null || QXClient.Account is not { } account)
            return;
        var isActive = KsIapHelper.IsAnySubscriptionActive();
        m_Buy.Interactable = !isActive;
        m_Buy.Node.GetBelow<Label>()?.Text = isActive
            ? QXLocalization.Get(KSGlobalString.SUBSCRIPTION_ACTIVE)
            : QXLocalization.Get(KSGlobalString.SUBSCRIPTION_PRICE, article.PriceText(1));
        _StatusLabel.Text = account.SubscriptionInitial > 0 && !isActive ? QXLocalization.Get(KSGlobalString.SUBSCRIPTION_NONE) : "";
        _EndTime.Text = isActive
            ? QXLocalization.Get(KSGlobalString.SUBSCRIPTION_UNTIL, KSGameTools.ShortDate(account.SubscriptionExpire)) : "";
    }
}
