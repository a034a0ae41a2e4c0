using System.Globalization;
using AutoGen;
using Sync = Quorvex.MultiCoreObjectProxySync;

namespace Quorvex.Game;

/// <summary>
/// Purchases with real money. The store is paid, the server checks its receipt and delivers, and only then is the purchase
/// confirmed: whatever breaks in between, what was paid for arrives later, once.
/// </summary>
public sealed class KsIapHelper : Component, IStoreListener, IClientView
{
    /// <summary>Seconds for the server's answer and the goods together.</summary>
    private const double networkTimeoutSeconds = 30;

    private const uint DesktopBilling = 3;

    private readonly List<StorePurchase> pending = [];
    private PurchaseResult currentPurchseResult;
    private StorePurchase? paid;
    private bool isPurchaseHappening, productDelivery, isReceiptAnswered, isStoreAnswered;
    private int currentItem;

    public enum PurchaseResultStatus
    {
        Success, Processing, Timeout, InvalidIapPayload, StoreIapFailure, InitializeFailure, UnsupportIapMethod, ReceiptVerifyFailure, ProductDeliveryTimeout,
    }

    /// <summary>Takes the money. Tests put their own store here.</summary>
    public static IStore? Store { get; set; }

    public static KsIapHelper instance => Made ?? Node.Kept<KsIapHelper>(nameof(KsIapHelper));

    public static bool isInitialized { get; private set; }

    public static bool IsAnySubscriptionActive() => QXClient.Account?.SubscriptionExpire >= Lookups.UnixNow;

    public static bool isPurchasing => isInitialized && instance.isPurchaseHappening;

    /// <summary>What the player has paid for and not yet got.</summary>
    public static IEnumerable<StorePurchase> pendingPurchasedProducts => instance.pending.Where(purchase => purchase.Receipt.Account == Me);

    /// <summary>A subscription that runs at the store is brought again, in case the server does not know of it.</summary>
    /// <returns>False when there is nothing to bring.</returns>
    public static bool CollectSubscription()
    {
        if (isInitialized && !pendingPurchasedProducts.Any() && Store?.Subscription(Me) is { } running)
            instance.pending.Add(running);
        return pendingPurchasedProducts.Any();
    }

    /// <summary>How the store sells an article; none before it is open.</summary>
    public static StoreProduct? GetProductMetadata(string productId) => isInitialized ? Store?.Find(productId) : null;

    /// <summary>Opens the store with everything that costs real money, anew at each start: content may have come since.</summary>
    public static IEnumerator InitializeWaitable()
    {
        Store ??= instance.Node.Add<DesktopStore>();
        if (isPurchasing)
            yield break;
        isInitialized = false;
        instance.pending.Clear(); // the store reports them again
        Store.Open(Products(), instance);
        while (!isInitialized)
            yield return null;
    }

    /// <summary>Buys an article for which the server has given its word. What was paid before is only delivered.</summary>
    /// <returns>None while another purchase goes on, or where the store does not have the article.</returns>
    public static WaitIap? BuyProductWaitable(string productId)
    {
        if (!isInitialized || Store?.Find(productId) is not { } product)
        {
            Log.Error($"KsIapHelper: product: {productId} is either unknown or unavailable.");
            return null;
        }
        if (instance.isPurchaseHappening)
        {
            Log.Error($"KsIapHelper: Can not start purchase product: {productId} because another purchasing is still happening.");
            return null;
        }
        instance.StartTask(instance.HandlePurchase(product));
        return new(instance);
    }

    void IStoreListener.OnStoreInitialized() => isInitialized = true;

    /// <summary>Comes for a purchase under way, and for those that an earlier run has left.</summary>
    void IStoreListener.OnStorePurchase(StorePurchase purchase)
    {
        if (isPurchaseHappening && !isStoreAnswered && purchase.ProductId == currentPurchseResult.productId)
            (paid, isStoreAnswered) = (purchase, true);
        else
            pending.Add(purchase);
    }

    void IStoreListener.OnStorePurchaseFailed(string productId, string reason)
    {
        Log.Write($"KsIapHelper: {productId} was not bought: {reason}");
        currentPurchseResult = currentPurchseResult with { failureReason = reason };
        isStoreAnswered = true;
    }

    void IClientView.GoodsDelivered() => productDelivery = true;

    protected override void OnCreate() => QXClient.Views.Add(this);

    protected override void OnDestroyed()
    {
        QXClient.Views.Remove(this);
        if (Made is null)
            (Store, isInitialized) = (null, false);
    }

    private static int Me => QXClient.Account?.ID.ID ?? 0;

    [Only] private static KsIapHelper? Made { get; set; }

    private static List<(string Id, StoreKind Kind)> Products()
    {
        var subscriptions = CoreObjectProxyManager.Instance.getStaticCoreObjects<ShopConfig>()
            .Where(stall => stall.Type == EShopType.Subscription).SelectMany(stall => stall.ShopItemID ?? []).Select(item => item.ID).ToHashSet();
        return [.. CoreObjectProxyManager.Instance.getStaticCoreObjects<ShopItem>()
            .Where(item => item.CostType == EShopCostType.NTD || subscriptions.Contains(item.SerialNumber))
            .Select(item => (IdOf(item.SerialNumber), subscriptions.Contains(item.SerialNumber) ? StoreKind.Subscription : StoreKind.Consumable))];
    }

    private static string IdOf(int item) => item.ToString(CultureInfo.InvariantCulture);

    private IEnumerator HandlePurchase(StoreProduct product)
    {
        isPurchaseHappening = true;
        currentPurchseResult = new(product.Id, PurchaseResultStatus.Processing, null);
        currentItem = int.Parse(product.Id, CultureInfo.InvariantCulture);
        paid = pendingPurchasedProducts.FirstOrDefault(purchase => purchase.ProductId == product.Id);
        if (paid is not null)
            pending.Remove(paid);
        else
            yield return Pay(product);
        if (paid is not null)
            yield return Collect(paid);
        isPurchaseHappening = false;
    }

    private IEnumerator Pay(StoreProduct product)
    {
        var payload = Prefs.Get(KSGlobalDefine.PLAYERPREFS_PURCHASETOKEN_PREFIX + product.Id);
        if (payload.Length == 0)
        {
            End(PurchaseResultStatus.InvalidIapPayload);
            yield break;
        }
        isStoreAnswered = false;
        Store!.Buy(product.Id, payload, Me);
        while (!isStoreAnswered)
            yield return null;
        if (paid is null)
            End(PurchaseResultStatus.StoreIapFailure);
    }

    /// <summary>Shows the server the receipt, and waits for the goods.</summary>
    private IEnumerator Collect(StorePurchase purchase)
    {
        if (ShopTypeOf(purchase.ProductId) is not { } shop || purchase.Receipt.Payload.Length == 0)
        {
            End(PurchaseResultStatus.StoreIapFailure);
            yield break;
        }
        (isReceiptAnswered, productDelivery) = (false, false);
        var end = Clock.Real + networkTimeoutSeconds;
        Up.NetworkSendBillingReceipt.Send(CNetworkManager.Instance.Net, Me, DesktopBilling, purchase.Receipt.Payload, "", "", shop, currentItem, 1);
        while (!isReceiptAnswered && CNetworkManager.isConnected && Clock.Real < end)
            yield return null;
        if (!isReceiptAnswered)
        {
            // Paid is paid: the next try only shows the receipt again.
            pending.Insert(0, purchase);
            End(PurchaseResultStatus.Timeout, nameof(Up.NetworkSendBillingReceipt));
            yield break;
        }
        // Delivered now, or before an answer got lost.
        if (currentPurchseResult.status is PurchaseResultStatus.Success or PurchaseResultStatus.Processing)
            Store!.Confirm(purchase.TransactionID);
        while (!productDelivery && CNetworkManager.isConnected && Clock.Real < end)
            yield return null;
        if (!productDelivery && currentPurchseResult.status == PurchaseResultStatus.Success)
            End(PurchaseResultStatus.ProductDeliveryTimeout);
    }

    private void End(PurchaseResultStatus status, string? reason = null) =>
        currentPurchseResult = currentPurchseResult with { status = status, failureReason = reason ?? currentPurchseResult.failureReason };

    /// <summary>The stall where the order was made; of a forgotten order, the one that sells the article.</summary>
    private static EShopType? ShopTypeOf(string productId)
    {
        var stored = Prefs.Get(KSGlobalDefine.PLAYERPREFS_PURCHASESHOPTYPE_PREFIX + productId);
        if (stored.Length > 0)
            return Enum.TryParse<EShopType>(stored, out var type) && Enum.IsDefined(type) ? type : null;
        foreach (var stall in CoreObjectProxyManager.Instance.getStaticCoreObjects<ShopConfig>())
            if (stall.ShopItemID?.Any(item => IdOf(item.ID) == productId) == true)
                return stall.Type;
        return null;
    }

    private static void NetworkSendBillingReceiptAck(
        int accId, string productId, uint billingType, string purchaseToken, EShopType type, int itemID, int num, bool subsRestore,
        string dummyinfo, ErrorCode errorCode, Sync sync)
    {
        sync.sync();
        if (!isPurchasing || instance.currentItem != itemID || instance.isReceiptAnswered)
            return;
        // "Not qualified" means that this receipt has brought its goods already.
        if (errorCode != ErrorCode.ERROR_NOT_QUALIFIED)
            instance.End(errorCode == ErrorCode.SUCCEED ? PurchaseResultStatus.Success : PurchaseResultStatus.ReceiptVerifyFailure, errorCode.ToString());
        instance.isReceiptAnswered = true;
    }

    private static void NetworkSendBillingSubscriptionReceiptAck(string dummyinfo, ErrorCode errorCode, Sync sync) => sync.sync();

    private static void NetworkGenIAPPayloadAck(int accId, string purchaseToken) { }

    /// <param name="status">After a purchase, <see cref="PurchaseResultStatus.Processing"/> means that the goods had come before.</param>
    public readonly record struct PurchaseResult(string productId, PurchaseResultStatus status, string? failureReason);

    /// <summary>Waits for the end of the purchase under way.</summary>
    public sealed class WaitIap : IEnumerator
    {
        private readonly KsIapHelper owner;

        internal WaitIap(KsIapHelper owner) => this.owner = owner;

        public PurchaseResult result => owner.currentPurchseResult;

        /// <summary>The player is asked to pay.</summary>
        public bool IsAtStore => owner is { isPurchaseHappening: true, isStoreAnswered: false, paid: null };

        object? IEnumerator.Current => null;
        bool IEnumerator.MoveNext() => owner.isPurchaseHappening;
        void IEnumerator.Reset() => throw new NotSupportedException();
    }
}
