using AutoGen;

namespace Server.Tests;

public sealed class PurchaseTests
{
    private const int Diamonds = 802, Month = 810;

    [Fact]
    public void What_was_paid_for_comes_once_and_to_the_one_who_ordered_it()
    {
        using var till = new Till();
        Assert.Equal("252 609: ", till.Ask(net => Up.NetBuyShopNTDItem.Send(net, EShopType.Resource, 801, 1)));
        Assert.Equal("252 600: ", till.Ask(net => Up.NetBuyShopNTDItem.Send(net, EShopType.ArenaPack, 806, 1)));

        var paid = Order(till, EShopType.Stone, Diamonds);
        Assert.Equal("418, 241 602: ", Show(till, "made up", EShopType.Stone, Diamonds));
        Assert.Equal("418, 241 602: ", Show(till, paid, EShopType.Subscription, Month));
        Assert.Equal("418, 241 -5: ", Show(till, paid, EShopType.Stone, Diamonds, account: -5));
        Assert.Equal("418, 241 0: Diamond+80", Show(till, paid, EShopType.Stone, Diamonds));
        Assert.Equal("418, 241 -8: ", Show(till, paid, EShopType.Stone, Diamonds));
    }

    [Fact]
    public void Months_are_added_to_those_that_run()
    {
        using var till = new Till();
        Show(till, Order(till, EShopType.Subscription, Month), EShopType.Subscription, Month);
        Assert.Equal((Till.Now, Till.Now + (30 * 86400)), (till.Account.SubscriptionInitial, till.Account.SubscriptionExpire));
        Till.SetTime("2027-01-20 12:00:00");
        Show(till, Order(till, EShopType.Subscription, Month), EShopType.Subscription, Month);
        Assert.Equal(60 * 86400, till.Account.SubscriptionExpire - till.Account.SubscriptionInitial);
    }

    /// <summary>What the store gets, to bring it back on its receipt.</summary>
    private static string Order(Till till, EShopType type, int article)
    {
        Assert.StartsWith("252 0: ", till.Ask(net => Up.NetBuyShopNTDItem.Send(net, type, article, 1)), StringComparison.Ordinal);
        var body = new ByteReader(till.Last.AsSpan(6));
        return body.Str();
    }

    private static string Show(Till till, string receipt, EShopType type, int article, int? account = null) =>
        till.Ask(net => Up.NetworkSendBillingReceipt.Send(net, account ?? till.Player.ID, 3, receipt, "", "", type, article, 1));
}
