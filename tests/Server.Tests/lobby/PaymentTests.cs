using AutoGen;
using static Server.Tests.Wire;

namespace Server.Tests;

/// <summary>Purchases with real money, while the connection breaks at any frame. What was paid for comes, and comes once.</summary>
public sealed class PaymentTests(RunningServer server)
{
    [Fact]
    public void Whatever_breaks_each_payment_brings_its_goods_once()
    {
        using var wire = new Wire(server.LobbyPort);
        using var gamer = new Gamer(server, wire.Port);
        var article = Article();
        var each = Buy(gamer, article, static () => { });
        Assert.True(each > 0);
        // Frames on the way: the order and its answer, the receipt, its answer, the goods.
        foreach (var (way, after) in ((Way, int)[])[(Way.ToServer, 0), (Way.ToClient, 0), (Way.ToServer, 1), (Way.ToClient, 1), (Way.ToClient, 2)])
        {
            var (before, frames) = (gamer.Client.Account.Diamond, after);
            var got = Buy(gamer, article, () =>
            {
                // The order is under way now; the receipt follows the player's yes.
                if (frames == 0) wire.Break(Kind.Before, way);
            }, () =>
            {
                if (frames > 0) wire.Break(Kind.Before, way);
            });
            Assert.True(got == 0 || got == each, $"{way} {after}: {got} diamonds for one payment of {each}");
            Assert.DoesNotContain("\"IsConfirmed\":false", Sales, StringComparison.Ordinal);
            Assert.Equal(before + got, gamer.Client.Account.Diamond);
        }
    }

    [Fact]
    public void Whoever_does_not_pay_gets_nothing_and_is_not_asked_again()
    {
        using var gamer = new Gamer(server);
        var diamonds = gamer.Client.Account.Diamond;
        UILobby.Instance!.BuyShop(EShopType.Stone, Article(), 1);
        gamer.Client.Until(() => UIMessage.Instance!.isShown);
        gamer.Tap("row/No");
        gamer.Client.Until(IsFree);
        Assert.Equal(diamonds, gamer.Client.Account.Diamond);
        Assert.False(UIMessage.Instance!.isShown);
        Assert.Empty(KsIapHelper.pendingPurchasedProducts);
    }

    [Fact]
    public void All_that_was_paid_before_arrives_at_the_next_entrance()
    {
        using var gamer = new Gamer(server);
        var (article, me) = (Article(), gamer.Client.Account);
        var diamonds = me.Diamond;
        for (var paid = 1; paid <= 3; paid++)
        {
            var order = QXClient.BuyShopNTDItem(EShopType.Stone, article, 1);
            gamer.Client.Succeed(order);
            KsIapHelper.Store!.Buy($"{article}", order.data!, me.ID.ID);
            gamer.Client.Until(() =>
            {
                gamer.Agree();
                return KsIapHelper.pendingPurchasedProducts.Count() == paid;
            });
        }
        UILobby.Instance!.BuyNTDShop_Pending();
        gamer.Client.Hurry(() =>
        {
            gamer.Agree();
            return IsFree();
        });
        Assert.Equal(diamonds + (3 * 80), me.Diamond);
        Assert.DoesNotContain("\"IsConfirmed\":false", Sales, StringComparison.Ordinal);
    }

    /// <summary>The goods come with the same answer as those for gold.</summary>
    [Fact]
    public void What_real_money_buys_costs_no_gold()
    {
        using var gamer = new Gamer(server);
        var purse = new Purse();
        QXClient.Views.Add(purse);
        var card = QXClient.Shops.First(static shop => shop.Type == EShopType.Card).Items[0]!;
        gamer.Client.Succeed(QXClient.BuyShopItem(EShopType.Card, card.ID, 1));
        Buy(gamer, Article(), static () => { });
        Assert.Single(purse.Payments);
        QXClient.Views.Remove(purse);
    }

    [Fact]
    public void A_full_disk_does_not_hold_up_the_shop()
    {
        using var gamer = new Gamer(server);
        var (article, diamonds) = (Article(), gamer.Client.Account.Diamond);
        var obstacle = Path.Combine(Platform.DataFolder, "store.json.new");
        UILobby.Instance!.BuyShop(EShopType.Stone, article, 1);
        gamer.Client.Hurry(() =>
        {
            gamer.Agree();
            if (Sales.Length > 0) Directory.CreateDirectory(obstacle);
            return IsFree();
        });
        Assert.Equal(diamonds + 80, gamer.Client.Account.Diamond);
        Directory.Delete(obstacle);
        Assert.Equal(80, Buy(gamer, article, static () => { }));
    }

    [Fact]
    public void The_store_sells_at_the_prices_of_the_last_start()
    {
        using var gamer = new Gamer(server);
        var item = ShopItem.Resolve(Article())!;
        item.CostValue++;
        QXModuleManager.Instance!.LoadModule(QXModuleManager.Modules.INITIAL);
        gamer.Client.Until(static () => QXModuleManager.current is not UILobby);
        gamer.EnterLobby();
        Assert.Equal(item.CostValue - 0.01m, KsIapHelper.GetProductMetadata($"{item.ID.ID}")!.Price);
        item.CostValue--;
    }

    private static string Sales => File.Exists(Path.Combine(Platform.DataFolder, "store.json")) ? File.ReadAllText(Path.Combine(Platform.DataFolder, "store.json")) : "";

    private static int Article() => CoreObjectProxyManager.Instance.getStaticCoreObjects<ShopConfig>().First(stall => stall.Type == EShopType.Stone).ShopItemID!
        .Select(item => item.ID).First(id => ShopItem.Resolve(id)!.CostType == EShopCostType.NTD);

    private static bool IsFree() => UILobby.Instance!.DoWork(Array.Empty<object>().GetEnumerator());

    /// <summary>Buys, says yes to all that is asked, and gives the diamonds that came of it.</summary>
    private static int Buy(Gamer gamer, int article, Action ordering, Action? paying = null)
    {
        var before = gamer.Client.Account.Diamond;
        ordering();
        Assert.True(UILobby.Instance!.BuyShop(EShopType.Stone, article, 1));
        gamer.Client.Until(() =>
        {
            if (UIMessage.Instance is { isShown: true } && Scene.Find("row/Yes") is { IsActive: true })
            {
                paying?.Invoke();
                paying = null;
                gamer.Tap("row/Yes");
            }
            return IsFree();
        });
        return gamer.Client.Account.Diamond - before;
    }

    private sealed class Purse : IClientView
    {
        public List<(int Gold, int Diamonds)> Payments { get; } = [];

        void IClientView.Spent(int gold, int diamonds) => Payments.Add((gold, diamonds));
    }
}
