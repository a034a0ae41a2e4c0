using AutoGen;

namespace Quorvex.Game;

/// <summary>The shop among the lobby's pages. It keeps its stalls in step with the server's list and the player's purse.</summary>
public sealed class UIShop : Component
{
    private const float JumpTime = 0.15f;
    private const int LargePurchase = 2;

    [Slot] private ScrollView m_ScrollView;
    [Slot] private UIShopMainBanner _MainBanner;
    [Slot] private UIShopStall[] m_Stalls;
    [Slot] private UIShopStallSubscription _StallSubscription;
    [Slot] private Sound _Buy1Sound, _Buy50Sound;

    private UIShopConfirm? confirm;
    private bool wasEntered;

    [Only] public static UIShop? Instance { get; private set; }

    /// <summary>Shows what is on offer now.</summary>
    public void Assign()
    {
        foreach (var stall in m_Stalls)
            stall.Assign();
        _MainBanner.Assign();
        _StallSubscription.Assign();
        if (confirm?.Article is not { } asked)
            return;
        if (Find(asked.Shop)?.Find(asked.ID) is { InStock: > 0 } now && now.IsAs(asked))
            confirm.Refresh(now);
        else
            confirm.Close();
    }

    /// <summary>Asks before something is bought. What is free needs no question.</summary>
    public void Ask(ShopArticle article)
    {
        KSNewType.Instance?.RefreshCountInBackpack();
        if (article.InStock < 1)
            UIMessage.Hint(KSGlobalString.SHOP_BUY_FAIL_5);
        else if (article.CostType == EShopCostType.Free)
            UILobby.Instance?.BuyShop(article.Shop, article.ID, 1);
        else
            (confirm ??= UIWindowManager.LoadWindow<UIShopConfirm>())?.Assign(article);
    }

    public void Drag2Gold() => Drag2Stall(Find(EShopType.Resource)?.Node);
    public void Drag2Stone() => Drag2Stall(Find(EShopType.Stone)?.Node);
    public void Drag2Zodiac() => Drag2Stall(Find(EShopType.Zodiac)?.Node);
    public void Drag2Subscription() => Drag2Stall(_StallSubscription.Node);

    /// <summary>
    /// The cards change first, and what is asked about may not be the same any more. The calendar tells, as the clock of a sleeping
    /// computer stands still; a busy lobby is asked again.
    /// </summary>
    public void LookForNewGoods()
    {
        if (Find(EShopType.Card) is not { } cards || Lookups.UtcNow < cards.RefreshTime)
            return;
        confirm?.Close();
        if (Lookups.UtcNow - cards.RefreshTime > TimeSpan.FromSeconds(1))
            UILobby.Instance?.GetShops();
    }

    /// <summary>Called by the pager: the player sees what is new.</summary>
    public void OnPageEnter()
    {
        QXNotification.Instance?.CancelStallCardNotification();
        if (!wasEntered)
            Find(EShopType.Card)?.Present();
        wasEntered = true;
    }

    protected override void OnCreate() => this.Follow(Assign);

    protected override void OnStart()
    {
        UILobby.Instance?.OnNetBuyShopItem.Add(OnNetBuyShopItem);
        Call(1, LookForNewGoods, every: 1);
    }

    private UIShopStall? Find(EShopType type) =>
        Array.Find(m_Stalls, stall => stall.ShopType == type) ?? _MainBanner.Stalls.FirstOrDefault(stall => stall.ShopType == type);

    private void Drag2Stall(Node? stall)
    {
        confirm?.Close();
        UILobby.Instance?.GotoPage(this);
        if (stall is not UiNode { Active: true } target)
            return;
        m_ScrollView.Align(target, new(0, 1), new(0, 1), JumpTime);
        if (!m_ScrollView.IsAnimating) // it is in view already, perhaps beside others
            target.Get<UIShopStall>()?.Present();
    }

    private void OnNetBuyShopItem((EShopType shopType, int id, int num) bought)
    {
        if (bought.shopType == EShopType.Subscription)
        {
            _StallSubscription.Assign();
            UIMessage.Hint(KSGlobalString.SUBSCRIPTION_STARTED);
            return;
        }
        if (Find(bought.shopType) is not { } stall || stall.Find(bought.id) is not { } article)
        {
            confirm?.Close();
            return;
        }
        article.Take(bought.num);
        stall.Assign();
        KSAudioManager.Instance?.PlaySound(bought.num < LargePurchase ? _Buy1Sound : _Buy50Sound);
        if (article.IsCopy && article.InStock > 0)
            confirm?.Refresh(article);
        else
            confirm?.Close();
        if (bought.shopType == EShopType.Zodiac && article.Material is { } shards && KSItemDataCenter.GetHoldItem(shards) is { } held)
            UILobby.Instance?.ShowZodiacScrapWindow(held);
        else if (article.Chest is null) // that shows itself
            UIMessage.Hint(KSGlobalString.SHOP_GOT_ITEM_2, article.Name);
    }
}
