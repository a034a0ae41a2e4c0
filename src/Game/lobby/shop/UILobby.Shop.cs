using System.Collections;
using AutoGen;

namespace Quorvex.Game;

/// <summary>Buying with the game's own money.</summary>
public sealed partial class UILobby
{
    /// <summary>Something was bought: at which stall, what, and how much of it.</summary>
    public Signal<(EShopType shopType, int id, int num)> OnNetBuyShopItem { get; } = new();

    /// <summary>Gold was bought with diamonds.</summary>
    public Signal OnNetShopBuyResource { get; } = new();

    public bool BuyShop(EShopType shopType, int id, int num) => DoWork(Do_BuyShop(shopType, id, num));

    /// <summary>Buys gold with diamonds.</summary>
    /// <returns>Ends in every case, also when the lobby is busy and nothing was asked.</returns>
    public NetAsyncOperation ShopBuyResource(int resource)
    {
        var result = new AsyncEventSimple(AsyncEventSimple.Attribute.NO_ERROR);
        if (!DoWork(Do_ShopBuyResource(resource, result)))
            result.error = ErrorCode.DISCARD;
        return new(result);
    }

    /// <summary>Offers the gold that is missing for diamonds.</summary>
    /// <param name="price">What the player wants to pay.</param>
    /// <param name="handler">Is told when he has come back.</param>
    public void ShowBuyGoldWindow(int price, IGenericWindowHandler? handler) =>
        UIWindowManager.LoadWindow<UIShopDialogGold>("BUYGOLD_WINDOW")?.Assign(price, handler);

    /// <summary>Tells that diamonds are missing.</summary>
    public void ShowBuyStoneWindow() =>
        UIMessage.Instance?.Show(QXLocalization.Get(KSGlobalString.SHOP_BUY_FAIL_2), QXLocalization.Get(KSGlobalString.CONFIRM));

    private IEnumerator Do_BuyShop(EShopType shopType, int id, int num)
    {
        var ask = Ask(() => QXClient.BuyShopItem(shopType, id, num), Lost.Once);
        yield return ask;
        if (ask.isError)
        {
            ShowPurchaseError(ask.error);
            yield break;
        }
        OnNetBuyShopItem.Raise((shopType, id, num));
        RefreshUserInfoIfNeeded(shopType, id);
    }

    private IEnumerator Do_ShopBuyResource(int resource, AsyncEventSimple result)
    {
        var ask = Ask(() => QXClient.ShopBuyResource(resource), Lost.Once);
        yield return ask;
        if (ask.isError)
        {
            ShowPurchaseError(ask.error);
        }
        else
        {
            OnNetShopBuyResource.Raise();
            RefreshUserInfo();
        }
        result.error = ask.error;
    }

    private static void ShowPurchaseError(ErrorCode error) => UIMessage.Instance?.Show(
        QXLocalization.Get(error == ErrorCode.ERROR_SHOP_ITEM_NOT_ENOUGH ? KSGlobalString.SHOP_BUY_FAIL_5 : KSGlobalString.SHOP_BUY_FAIL_4),
        QXLocalization.Get(KSGlobalString.CONFIRM));

    /// <summary>What a chest brings is counted when it has been shown.</summary>
    private void RefreshUserInfoIfNeeded(EShopType shopType, int id)
    {
        var canBeChest = shopType is EShopType.Resource or EShopType.Stone or EShopType.Chest or EShopType.ArenaPack or EShopType.ChestOffer
            or EShopType.OneGrid or EShopType.TwoGrid or EShopType.ThreeGrid;
        if (!canBeChest || ShopItem.Resolve(id) is not { } item || !item.Packs.Contains("Chest", StringComparison.Ordinal))
            RefreshUserInfo();
    }
}
