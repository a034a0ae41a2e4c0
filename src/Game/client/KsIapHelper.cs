using AutoGen;
using Sync = Quorvex.MultiCoreObjectProxySync;

namespace Quorvex.Game;

/// <summary>Purchases at a store. What the server delivers is taken over whoever waits for it.</summary>
public static class KsIapHelper
{
    private static void NetworkSendBillingReceiptAck(
        int accId, string productId, uint billingType, string purchaseToken, EShopType type, int itemID, int num, bool subsRestore,
        string dummyinfo, ErrorCode errorCode, Sync sync) => sync.sync();

    private static void NetworkSendBillingSubscriptionReceiptAck(string dummyinfo, ErrorCode errorCode, Sync sync) => sync.sync();

    private static void NetworkGenIAPPayloadAck(int accId, string purchaseToken) { }
}
