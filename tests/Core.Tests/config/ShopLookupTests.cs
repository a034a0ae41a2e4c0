/*
 * Checks what shop articles contain and cost, what the stalls list, how card prices rise and when
 * the arena pack is offered. The records in Goods are loaded before each test, and tests that need
 * articles load them again together with their own. Results come from static methods of the shop
 * data center, so the tests depend on the store being set up first.
 */
using static Quorvex.KSShopConfigDataCenter;

namespace Core.Tests;

[Collection(ClientStore.Name)]
public sealed class ShopLookupTests : IDisposable
{
    /// <summary>
    /// Chest 5 has its own total and price, while chest 6 is left out on purpose. Cards 3 and 4
    /// differ in rarity, which decides whether a price exists.
    /// </summary>
    private static readonly (string, int, (string, CoreValue)[])[] Goods =
    [
        ("GameConfig", 7, []),
        ("ArenaConfig", 3, [("Arena", 3)]),
        ("Card", 3, [("Rarity", 2)]),
        ("Card", 4, [("Rarity", 5)]),
        ("ChestConfig", 5, [("Total", 4), ("ShopCostType", 2u), ("ShopCostValue", 90)]),
        ("ZodiacActivity", 1,
            [("StartDate", "2027-01-01 00:00:00"), ("EndDate", "2027-02-01 00:00:00"), ("Item", new[] { new CoreID("Item", 88) })]),
    ];

    private readonly ClientStore store = new(Goods);

    public void Dispose() => store.Dispose();

    /// <summary>
    /// Cost type 3 multiplies the price by the chest's total, 30 * 4 = 120, and stops at
    /// int.MaxValue instead of wrapping. Type 4 takes the chest's own price, so chest 6 without a
    /// record has an empty cost. Types 0 and 5 give no cost side at all.
    /// </summary>
    [Theory]
    [InlineData("""{"Stone":50,"Resource":100,"New":1}""", 7, 0, "Packs Stone=50 Resource=100, Cost Free=0")]
    [InlineData("""{"Material":[7,5]}""", 2, 30, "Packs Material=7 Num=5, Cost Stone=30")]
    [InlineData("""{"Card":[3,1],"Material":[7,5,2]}""", 1, 30, "Packs Card=3 Num=5 Material=7 Range=2, Cost Resource=30")]
    [InlineData("""{"Card":3}""", 5, 1, "Packs")]
    [InlineData("""{"Chest":10}""", 8, 60, "Packs Chest=12, Cost NTD=60")]
    [InlineData("""{"Chest":[1,5]}""", 3, 30, "Packs Chest=5, Cost Resource=120")]
    [InlineData("""{"Chest":[1,5]}""", 3, 2000000000, "Packs Chest=5, Cost Resource=2147483647")]
    [InlineData("""{"Chest":[1,5]}""", 4, 0, "Packs Chest=5, Cost Stone=90")]
    [InlineData("""{"Chest":[1,6]}""", 4, 0, "Packs Chest=6, Cost")]
    [InlineData("""{"ZodiacActivity":[4,2]}""", 2, 1, "Packs Material=88 Num=4 Range=2, Cost Stone=1")]
    [InlineData("", 2, 1, "Cost Stone=1")]
    [InlineData("""{"Limit":2}""", 0, 1, "Packs Limit=2")]
    public void An_article_has_contents_and_a_price(string packs, uint costType, int cost, string expected)
    {
        // The date lies within the zodiac activity, so its pack can be turned into material 88.
        ClientStore.SetTime("2027-01-15");
        ClientStore.Load([.. Goods, ("ShopItem", 1, [("Packs", packs), ("CostType", costType), ("CostValue", cost)])]);
        // Sides and entries are joined in the order they are returned, so the order is checked
        // too. Num is shared by the pack: a material's 5 replaces the card's 1 but keeps its
        // place.
        Assert.Equal(expected, string.Join(", ", GetShopItem(1).Select(side =>
            string.Join(' ', [side.Key, .. side.Value.Select(entry => $"{entry.Key}={entry.Value}")]))));
    }

    [Fact]
    public void Stalls_show_one_number_of_each_article()
    {
        // The stall names its articles as 2, 9, 1, 3, and article 9 has no record.
        ClientStore.Load([.. Goods,
            ("ShopItem", 1, [("Packs", """{"Stone":50,"Resource":100}""")]),
            ("ShopItem", 2, [("Packs", """{"Chest":10}""")]),
            ("ShopItem", 3, [("Packs", """{"Card":[1,2]}""")]),
            ("ShopConfig", 1, [("Type", 3u), ("ShopItemID", Items(2, 9, 1, 3))]),
            ("ShopConfig", 2, [("Type", 4u), ("ShopItemID", Items(1))])]);
        // The stall's own order is kept, and neither 9 nor the card article 3 is shown. Article 1
        // shows 100, its Resource, and not the 50 of Stone.
        Assert.Equal([new(2, 12), new(1, 100)], GetShopList(AutoGen.EShopType.Chest)!);
        // A stall with nothing to list is null and not an empty list, so callers have to check for
        // it.
        Assert.Null(GetShopList(AutoGen.EShopType.Card));
        Assert.Null(GetShopList(AutoGen.EShopType.Stone));
    }

    /// <summary>
    /// Copy number n of card 3 costs 20 * n, so three more after two bought cost 60 + 80 + 100 =
    /// 240. A huge count stops at int.MaxValue, and card 4 with rarity 5 has no price and gives 0.
    /// </summary>
    [Theory]
    [InlineData(3, 0, 1, 20)]
    [InlineData(3, 2, 3, 240)]
    [InlineData(3, 2, 0, 0)]
    [InlineData(3, 0, 2000000000, int.MaxValue)]
    [InlineData(4, 0, 1, 0)]
    public void Each_copy_costs_more_than_the_last(int card, int bought, int more, int expected) =>
        Assert.Equal(expected, GetCardCost(card, bought, more));

    /// <summary>
    /// A value of false marks an arena whose pack is not bought yet, and one such entry is enough.
    /// With no entries, nothing is on sale.
    /// </summary>
    [Theory]
    [InlineData("", false)]
    [InlineData("{}", false)]
    [InlineData("""{"1":true,"2":false}""", true)]
    [InlineData("""{"1":true}""", false)]
    public void An_arenas_pack_is_on_sale_until_it_is_bought(string arenas, bool expected)
    {
        ClientStore.SignIn(("ShopArenas", arenas));
        Assert.Equal(expected, CheckArenaPackShop());
    }

    private static CoreID[] Items(params int[] ids) => Array.ConvertAll(ids, id => new CoreID("ShopItem", id));
}
