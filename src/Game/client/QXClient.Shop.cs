using System.Globalization;
using AutoGen;
using Sync = Quorvex.MultiCoreObjectProxySync;

namespace Quorvex.Game;

/// <summary>The shop, for the game's money and the first half of purchases with real money.</summary>
public static partial class QXClient
{
    private static AsyncEvent<List<QXShop>>? aGetShops;
    private static AsyncEventSimple? aBuyShopItem, aShopBuyResource;
    private static AsyncEvent<string>? aBuyShopNTDItem;

    // What the player had when he bought, to tell what he spent.
    private static int wasOwnedStarSand, wasOwnedDiamond;
    private static string currentNTDitemid = "", currentShopType = "";

    /// <summary>The stalls whose goods the server chooses, as it last told them.</summary>
    public static List<QXShop> Shops { get; private set; } = [];

    public static NetAsyncOperation<List<QXShop>> GetShops(EShopType shopType) =>
        Ask(ref aGetShops, Up.NetGetShops.Send(Net, shopType));

    public static NetAsyncOperation BuyShopItem(EShopType shopType, int id, int num)
    {
        CountMoney();
        return Ask(ref aBuyShopItem, Up.NetBuyShopItem.Send(Net, shopType, id, num));
    }

    /// <summary>Buys gold with diamonds.</summary>
    public static NetAsyncOperation ShopBuyResource(int resource)
    {
        CountMoney();
        return Ask(ref aShopBuyResource, Up.NetShopBuyResource.Send(Net, resource));
    }

    /// <summary>Gets the mark that the purchase at the store has to carry.</summary>
    public static NetAsyncOperation<string> BuyShopNTDItem(EShopType shopType, int id, int num)
    {
        (currentNTDitemid, currentShopType) = (id.ToString(CultureInfo.InvariantCulture), shopType.ToString());
        Prefs.Delete(KSGlobalDefine.PLAYERPREFS_PURCHASETOKEN_PREFIX + currentNTDitemid);
        Prefs.Delete(KSGlobalDefine.PLAYERPREFS_PURCHASESHOPTYPE_PREFIX + currentNTDitemid);
        Prefs.Save();
        return Ask(ref aBuyShopNTDItem, Up.NetBuyShopNTDItem.Send(Net, shopType, id, num));
    }

    private static void NetGetShopsAck(ErrorCode errorCode, List<QXShop> shops, Sync sync)
    {
        Shops = shops;
        Settle(aGetShops, errorCode, shops, sync);
    }

    private static void NetBuyShopItemAck(ErrorCode errorCode, Sync sync)
    {
        sync.sync();
        Tell(static view => view.GoodsDelivered());
        Settle(aBuyShopItem, errorCode);
        TellSpent(errorCode);
    }

    private static void NetShopBuyResourceAck(ErrorCode errorCode, Sync sync)
    {
        Settle(aShopBuyResource, errorCode, sync);
        TellSpent(errorCode);
    }

    private static void NetBuyShopNTDItemAck(ErrorCode errorCode, string payload)
    {
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_PURCHASETOKEN_PREFIX + currentNTDitemid, payload);
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_PURCHASESHOPTYPE_PREFIX + currentNTDitemid, currentShopType);
        Prefs.Save();
        Settle(aBuyShopNTDItem, errorCode, payload);
    }

    private static void CountMoney() => (wasOwnedStarSand, wasOwnedDiamond) = (Account?.Gold ?? 0, Account?.Diamond ?? 0);

    private static void TellSpent(ErrorCode errorCode)
    {
        var (gold, diamonds) = (wasOwnedStarSand - (Account?.Gold ?? 0), wasOwnedDiamond - (Account?.Diamond ?? 0));
        // What is bought with real money has the same answer, and nothing was counted before it.
        (wasOwnedStarSand, wasOwnedDiamond) = (0, 0);
        if (errorCode != ErrorCode.SUCCEED) return;
        if (gold > 0) Tell(view => view.Spent(gold, 0));
        else if (diamonds > 0) Tell(view => view.Spent(0, diamonds));
    }

    private static void ForgetShop() => (Shops, wasOwnedStarSand, wasOwnedDiamond, currentNTDitemid, currentShopType) = ([], 0, 0, "", "");
}
