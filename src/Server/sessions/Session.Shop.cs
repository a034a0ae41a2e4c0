using AutoGen;

namespace Quorvex.Server;

/// <summary>The shop, and what the store that takes real money has to do with it.</summary>
public sealed partial class Session
{
    private const int MostGold = 1_000_000_000;

    private Shops Shops => new(world, Me, Now);

    private void NetGetShops(EShopType shopType) => Down.NetGetShopsAck.Send(Net, ErrorCode.SUCCEED, Shops.Stalls(shopType), Sync());

    private void NetBuyShopItem(EShopType shopType, int id, int num)
    {
        if (Shops.Buy(shopType, id, num, out var opened) is not ErrorCode.SUCCEED and var refusal)
        {
            Refuse(refusal);
            return;
        }
        if (opened is not null) Show(opened);
        Down.NetBuyShopItemAck.Send(Net, ErrorCode.SUCCEED, Sync());
    }

    /// <summary>Diamonds for the gold that a purchase lacks.</summary>
    private void NetShopBuyResource(int gold)
    {
        if (gold is < 1 or > MostGold) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else if (!Rewards.TryPayDiamonds(KSShopConfigDataCenter.GetResourceCost(gold))) Refuse(ErrorCode.ERROR_SHOP_COST_NOT_ENOUGH);
        else
        {
            Rewards.Give(Goods.GoldID, gold);
            Down.NetShopBuyResourceAck.Send(Net, ErrorCode.SUCCEED, Sync());
        }
    }

    /// <summary>Gives a word that the store's receipt has to bring back, once and for this article only.</summary>
    private void NetBuyShopNTDItem(EShopType shopType, int id, int num)
    {
        if (Shops.CheckOrder(shopType, id) is not ErrorCode.SUCCEED and var refusal)
        {
            Refuse(refusal);
            return;
        }
        var payload = Secrets.New();
        world.Changes.Set(new(Names.Order, OrderOf(payload, shopType, id), Me.ID), Limits.Orders);
        Down.NetBuyShopNTDItemAck.Send(Net, ErrorCode.SUCCEED, payload);
    }

    /// <summary>Two answers, also to a refusal: only the second one ends the purchase.</summary>
    private void NetworkSendBillingReceipt(
        int account, uint billingType, string receipt, string token, string restored, EShopType type, int itemID, int num)
    {
        var payload = OrderOf(token.Length > 0 ? token : receipt, type, itemID);
        var code = account != Me.ID ? ErrorCode.ERROR_UNAUTHORIZED
            : world.Names.Find(Names.Paid, payload)?.Account == Me.ID ? ErrorCode.ERROR_NOT_QUALIFIED
            : world.Names.Find(Names.Order, payload)?.Account == Me.ID ? ErrorCode.SUCCEED
            : ErrorCode.ERROR_SHOP_FAILED_TO_BUY;
        outcome = code;
        if (code == ErrorCode.SUCCEED)
        {
            world.Changes.Remove(new Name(Names.Order, payload, Me.ID));
            world.Changes.Set(new(Names.Paid, payload, Me.ID), Limits.Orders);
            if (Shops.Deliver(type, itemID) is { } opened) Show(opened);
        }
        Down.NetworkSendBillingReceiptAck.Send(
            Net, Me.ID, $"{itemID}", billingType, "", type, itemID, num, restored.Length > 0, "", code, Sync());
        Down.NetBuyShopItemAck.Send(Net, code, Sync());
    }

    private static string OrderOf(string payload, EShopType type, int item) => Secrets.HashOf($"{type} {item} {payload}");
}
