using AutoGen;

namespace Server.Tests;

/// <summary>The shop by its buttons, with the real server behind them.</summary>
public sealed class ShopTests(RunningServer server) : IDisposable
{
    private readonly Gamer gamer = new(server);

    public void Dispose() => gamer.Dispose();

    [Fact]
    public void Everything_on_the_shelves_can_be_bought()
    {
        // With this much money nothing is too dear.
        Buy(Articles().Last(static article => article.Shop == EShopType.Stone));
        Buy(Articles().Last(static article => article.Shop == EShopType.Resource));
        foreach (var article in Articles())
        {
            var (left, price, gold) = (article.InStock, article.PriceOf(1), gamer.Client.Account.Gold);
            Buy(article);
            if (left != int.MaxValue)
                Assert.Equal(left - 1, article.InStock);
            if (article.IsCopy)
                Assert.Equal(gold - price, gamer.Client.Account.Gold);
        }
        var sold = Articles().Select(static article => (article.Shop, article.ID, article.InStock)).ToArray();
        gamer.Client.Succeed(QXClient.GetShops(EShopType.All));
        UIShop.Instance!.Assign();
        Assert.Equal(sold, Articles().Select(static article => (article.Shop, article.ID, article.InStock)));
    }

    [Fact]
    public void Behind_the_best_pack_of_an_arena_stands_the_next()
    {
        int[] packs = [561060003, 561060002, 561060001];
        var stall = new QXShop { ID = KSShopConfigDataCenter.GetShop(EShopType.ArenaPack)!.SerialNumber, Type = EShopType.ArenaPack };
        stall.Items.AddRange(packs.Select(static pack => new QXShopItemArenaPack { ID = pack }));
        QXClient.Shops.Add(stall);
        UIShop.Instance!.Assign();
        foreach (var pack in packs)
        {
            var article = Assert.Single(Articles(), static article => article.Shop == EShopType.ArenaPack);
            Assert.Equal((pack, 1), (article.ID, article.InStock));
            UILobby.Instance!.OnNetBuyShopItem.Raise((EShopType.ArenaPack, pack, 1));
        }
    }

    [Fact]
    public void A_small_stall_that_is_sold_out_says_so_in_place_of_its_goods()
    {
        foreach (var offer in QXClient.Shops.Single(static stall => stall.Type == EShopType.TwoGrid).Items.Cast<QXShopItemGrid>())
        {
            Assert.Contains(Articles(), article => article.ID == offer.ID);
            offer.Num = 0;
        }
        UIShop.Instance!.Assign();
        Assert.DoesNotContain(Articles(), static article => article.Shop == EShopType.TwoGrid);
        Assert.Contains(Scene.Find("Sections/Pairs")!.GetAllBelow<Label>(), static label => label.Text == QXLocalization.Get(KSGlobalString.SHOP_ALL_SOLD));
    }

    [Fact]
    public void An_offer_that_comes_after_a_pause_stands_on_its_own_decoration()
    {
        var offers = QXClient.Shops.FindAll(static stall => stall.Type is EShopType.Banner1 or EShopType.Banner2);
        gamer.Client.Until(static () => IsOn("panels/offer.violet"));
        QXClient.Shops.RemoveAll(offers.Contains);
        UIShop.Instance!.Assign();
        QXClient.Shops.Add(offers[1]);
        UIShop.Instance.Assign();
        gamer.Client.Until(static () => IsOn("panels/offer.teal"));

        static bool IsOn(string panel) => Scene.Find("Offers")!.GetAllBelow<Image>().Exists(image => image.Sprite == Assets.Art.Sprite(panel));
    }

    [Theory]
    [InlineData(EShopType.ArenaPack, 561060001, "", "DiamondThimble", "GoldPouch")]
    [InlineData(EShopType.ThreeGrid, 561100001, "Diamond", "Gold")]
    public void A_pack_shows_its_money_by_the_pictures_that_it_names(EShopType shop, int pack, params string[] icons) =>
        Assert.Equal(icons, new ShopArticle(shop, new QXShopItemGrid { ID = pack }).Contents.Select(static part => part.Icon));

    [Fact]
    public void Whoever_has_too_little_is_led_to_where_he_gets_it()
    {
        var cards = Articles().First(static article => article.Shop == EShopType.Card);
        UIShop.Instance!.Ask(cards);
        gamer.Rest(); // the window springs in
        gamer.Tap("All");
        gamer.Tap("Pay");
        gamer.Rest();
        Assert.IsType<UIShopDialogGold>(UIWindowManager.TopWindow);
        UIWindowManager.TopWindow.Close();
        gamer.Rest();

        UIShop.Instance.Ask(Articles().Last(static article => article.Shop == EShopType.Resource));
        gamer.Rest();
        gamer.Tap("Pay");
        gamer.Rest();
        Assert.Null(UIWindowManager.TopWindow);
        gamer.Rest();
        gamer.Tap("Diamonds/Goods/Article/Buy");
        Assert.IsType<UIShopConfirm>(UIWindowManager.TopWindow);
    }

    /// <summary>Whatever is too dear, two or three taps later there is something that the player can have.</summary>
    [Theory]
    [InlineData(0, 1_000_000)]
    [InlineData(0, 0)]
    public void Nobody_is_left_alone_with_a_price(int gold, int diamonds)
    {
        UILobby.Instance!.GotoPage(UIShop.Instance!);
        gamer.Rest();
        foreach (var article in Articles().Where(static article => article.CostType is EShopCostType.Resource or EShopCostType.Stone))
        {
            (gamer.Client.Account.Gold, gamer.Client.Account.Diamond) = (gold, diamonds);
            if (article.CanPay(1)) continue;
            UIShop.Instance!.Ask(article);
            gamer.Rest();
            gamer.Tap("Pay");
            gamer.Rest();
            if (UIWindowManager.TopWindow is UIShopDialogGold dialog)
            {
                Assert.Equal(diamonds > 0, dialog.IsEnough);
                if (!dialog.IsEnough) dialog.OnGUIClickBuy();
                else dialog.Close();
                gamer.Rest();
            }
            if (UIWindowManager.TopWindow is UIShopDialogStone way) way.OnGUIClickBuy();
            if (UIWindowManager.TopWindow is UIShopConfirm confirm) confirm.Close();
            gamer.Rest();
            Assert.Equal(UIShop.Instance.Node, UILobby.Instance.CurrentPage);
            // Large sums lead to the gold first, and that to the diamonds.
            if (!InReach().Any(static offer => offer.CanPay(1)))
            {
                UIShop.Instance.Ask(InReach().First(static offer => offer.Shop == EShopType.Resource));
                gamer.Rest();
                gamer.Tap("Pay");
                gamer.Rest();
            }
            gamer.Client.Until(static () => InReach().Any(static offer => offer.CanPay(1)));
        }
    }

    private static IEnumerable<ShopArticle> InReach() => Scene.Find("SHOP_WINDOW")!.GetAllBelow<UIShopItem>()
        .Where(static offer => Engine.IsInReach((UiNode)offer.Node.GetBelow<Button>()!.Node)).Select(static offer => offer.Article!);

    private static List<ShopArticle> Articles() => [.. Gamer.Articles];

    private void Buy(ShopArticle article)
    {
        var isBought = false;
        void Note((EShopType shopType, int id, int num) bought) => isBought |= bought.id == article.ID;
        UILobby.Instance!.OnNetBuyShopItem.Add(Note);
        UIShop.Instance!.Ask(article);
        gamer.Rest();
        if (article.CostType != EShopCostType.Free) gamer.Tap("Pay");
        gamer.Client.Until(() =>
        {
            if (UIMessage.Instance is { isShown: true } && Scene.Find("row/Yes") is { IsActive: true }) gamer.Tap("row/Yes");
            return isBought;
        });
        UILobby.Instance.OnNetBuyShopItem.Remove(Note);
        if (UIWindowManager.TopWindow is UIShopConfirm confirm) confirm.Close();
        var shards = UIWindowManager.TopWindow as UIZodiacScrapWindow;
        Assert.Equal(article.Shop == EShopType.Zodiac, shards is not null);
        shards?.Close();
        gamer.Client.Hurry(() => !UILobby.Instance.IsRevealing || UIWindowManager.TopWindow is UIOpenChest);
        gamer.TakeGifts();
    }
}
