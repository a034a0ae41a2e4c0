using System.Globalization;
using AutoGen;

namespace Quorvex.Game;

/// <summary>Purchases: with the game's own money, and with what the store takes.</summary>
public sealed partial class UILobby
{
    private const float CoverDelay = 0.4f;

    private static readonly Refusal OfPurchases = new(
        ClientErrors.GetShops, static error => error == ErrorCode.ERROR_SHOP_ITEM_NOT_ENOUGH ? KSGlobalString.SHOP_BUY_FAIL_5 : KSGlobalString.SHOP_BUY_FAIL_4);

    /// <summary>Something was bought: at which stall, what, and how much of it.</summary>
    public Signal<(EShopType shopType, int id, int num)> OnNetBuyShopItem { get; } = new();

    public bool BuyShop(EShopType shopType, int id, int num) => DoWork(ShopItem.Resolve(id) is { CostType: EShopCostType.NTD }
        ? Do_BuyNTDShop(shopType, id, num)
        : Cover(Request(() => QXClient.BuyShopItem(shopType, id, num), OfPurchases, () => OnNetBuyShopItem.Raise((shopType, id, num)))));

    /// <summary>Asks for the stalls whose goods the server chooses, if nothing else is under way. A tap that comes meanwhile counts.</summary>
    public void GetShops()
    {
        if (!IsWorking && !IsAsking) StartTask(Request(() => QXClient.GetShops(EShopType.All), ClientErrors.GetShops, static _ =>
        {
            UIShop.Instance?.Assign();
            QXNotification.Refresh(ENotifyID.StallCard);
        }));
    }

    /// <summary>To the stalls of gold and of diamonds.</summary>
    public void GotoGold() => UIShop.Instance?.Drag2Gold();
    public void GotoStone() => UIShop.Instance?.Drag2Stone();

    public void ShowSubscriptionStatusWindow() => DoWork(Open<UISubscriptionStatusWindow>(static window => window.Show()));

    /// <summary>Explains how long a subscription lasts.</summary>
    public void ShowRenewalDescWindow() => DoWork(Open<UIRenewalDescWindow>(static window => window.Show()));

    /// <summary>Brings what was paid for and has not arrived yet.</summary>
    public void BuyNTDShop_Pending()
    {
        if (KsIapHelper.isInitialized && KsIapHelper.pendingPurchasedProducts.Any())
            PostWork(Do_BuyNTDShop_Pending());
    }

    /// <summary>Buys gold with diamonds.</summary>
    public bool ShopBuyResource(int resource) => DoWork(Cover(Request(() => QXClient.ShopBuyResource(resource), OfPurchases)));

    /// <summary>Offers the gold that is missing for diamonds.</summary>
    /// <param name="price">What the player wants to pay.</param>
    /// <param name="handler">Is told when he has come back.</param>
    public void ShowBuyGoldWindow(int price, IGenericWindowHandler? handler = null) =>
        UIWindowManager.LoadWindow<UIShopDialogGold>()?.Assign(price, handler);

    /// <summary>Tells that diamonds are missing.</summary>
    public void ShowBuyStoneWindow() => UIWindowManager.LoadWindow<UIShopDialogStone>()?.Show();

    /// <summary>Waits for a purchase. When that takes long, the player reads that it goes on.</summary>
    private static IEnumerator Cover(IEnumerator purchase)
    {
        using (UIMessage.Wait(KSGlobalString.WAITING, CoverDelay))
            yield return purchase;
    }

    private IEnumerator Do_BuyNTDShop(EShopType shopType, int id, int num)
    {
        var order = Ask(() => QXClient.BuyShopNTDItem(shopType, id, num));
        yield return Cover(order);
        if (!order.IsRefused(OfPurchases))
            yield return Pay(id, () => OnNetBuyShopItem.Raise((shopType, id, num)));
    }

    private IEnumerator Do_BuyNTDShop_Pending()
    {
        foreach (var paid in KsIapHelper.pendingPurchasedProducts.ToArray())
        {
            // Each thanks is read before the next takes its place.
            while (UIMessage.Instance is { isShown: true })
                yield return null;
            var id = int.Parse(paid.ProductId, CultureInfo.InvariantCulture);
            yield return Pay(id, () =>
            {
                Thank(id);
                if (Enum.TryParse<EShopType>(Prefs.Get(KSGlobalDefine.PLAYERPREFS_PURCHASESHOPTYPE_PREFIX + id), out var shopType))
                    OnNetBuyShopItem.Raise((shopType, id, 1));
            });
        }
    }

    /// <summary>Pays at the store, or collects what has been paid. After a lost connection the receipt is shown once more.</summary>
    private IEnumerator Pay(int id, Action done)
    {
        for (var tries = 0; tries < 2; tries++)
        {
            if (KsIapHelper.BuyProductWaitable(id.ToString(CultureInfo.InvariantCulture)) is not { } purchase)
                yield break;
            while (purchase.IsAtStore)
                yield return null;
            yield return Cover(purchase);
            var (_, status, reason) = purchase.result;
            switch (status)
            {
                case KsIapHelper.PurchaseResultStatus.Success:
                    if (KsIapHelper.GetProductMetadata(id.ToString(CultureInfo.InvariantCulture)) is { } product)
                        KSAppsFlyer.LogRevenue(product.Currency, product.Price.ToString(CultureInfo.InvariantCulture), 1);
                    done();
                    yield break;
                case KsIapHelper.PurchaseResultStatus.Processing:
                    // The goods had come before, with an answer that got lost.
                    Thank(id);
                    yield return Ask(() => QXClient.GetShops(EShopType.All));
                    yield break;
                case KsIapHelper.PurchaseResultStatus.Timeout when tries == 0:
                    yield return Reconnect(ErrorCode.TIMEOUT);
                    continue;
                case KsIapHelper.PurchaseResultStatus.Timeout:
                    UIMessage.Hint(KSGlobalString.STORE_LATER);
                    break;
            }
            Log.Write($"UILobby: productId: {id} was not purchased, status={status}, reason={reason ?? "n/a"}");
            yield break;
        }
    }

    private static void Thank(int id) =>
        UIMessage.Tell(KSGlobalString.SHOP_PENDING, ShopItem.Resolve(id) is { } item ? QXLocalization.Get(item.NameID) : "");
}
