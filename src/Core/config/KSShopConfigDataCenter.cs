using System.Text.Json;

namespace Quorvex;

/// <summary>Answers what the shop sells, what is in it and what it costs. The server charges by the same answers.</summary>
public static partial class KSShopConfigDataCenter
{
    // The two sides of an article, the keys of its contents and those of its numbers.
    public const string PACKS = "Packs";
    public const string COST = "Cost";
    public const string PACKS_RESOURCE = "Resource";
    public const string PACKS_STONE = "Stone";
    public const string PACKS_CARD = "Card";
    public const string PACKS_MATERIAL = "Material";
    public const string PACKS_CHEST = "Chest";
    public const string PACKS_LIMIT = "Limit";
    public const string PACKS_ZODIAC_ACTIVITY = "ZodiacActivity";
    public const string PACKS_SUBSCRIPTION = "FirstSubscription";
    public const string COST_RESOURCE = "Resource";
    public const string ARGS_NUM = "Num";
    public const string ARGS_RANGE = "Range";

    private const string LegendaryChestDays = "ShopLegendaryChestAvailableDays";

    /// <summary>How many copies of a card or a material a player can buy in a day. It follows from the rarity.</summary>
    public static int GetMostCopies(AutoGen.EShopType type, int id)
    {
        var rules = KSGameConfigDataCenter.GConfig;
        var (limits, rarity) = type == AutoGen.EShopType.Card
            ? (rules.ShopCardBuyMax, AutoGen.Card.Resolve(id)?.Rarity)
            : (rules.ShopMaterialBuyMax, AutoGen.Item.Resolve(id)?.MaterialRarity);
        return RecordTexts.Numbers(rules, limits).ElementAtOrDefault((rarity ?? 0) - 1);
    }

    /// <summary>The articles of a stall that the data sheet fills; none for stalls that the server fills.</summary>
    public static List<QXShopCommon>? GetShopList(AutoGen.EShopType type) => GetShopList(type, Lookups.Account);

    public static List<QXShopCommon>? GetShopList(AutoGen.EShopType type, AutoGen.Account? account)
    {
        if (type is not (AutoGen.EShopType.Resource or AutoGen.EShopType.Stone or AutoGen.EShopType.Chest or AutoGen.EShopType.Subscription))
            return null;
        List<QXShopCommon>? articles = null;
        foreach (var id in GetShop(type)?.ShopItemID ?? [])
        {
            if (CoreObjectProxyManager.Instance.getCoreObject<AutoGen.ShopItem>(id) is not { } item) continue;
            articles ??= [];
            if (StallNumber(item, account) is { } number) articles.Add(new(item.SerialNumber, number));
        }
        return articles;
    }

    /// <summary>The stall of a kind.</summary>
    public static AutoGen.ShopConfig? GetShop(AutoGen.EShopType type)
    {
        foreach (var shop in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.ShopConfig>())
            if (shop.Type == type) return shop;
        return null;
    }

    /// <summary>What an article holds, under <see cref="PACKS"/>, and what it costs, under <see cref="COST"/>.</summary>
    public static Dictionary<string, Dictionary<string, int>> GetShopItem(int shopItemID) => GetShopItem(shopItemID, Lookups.Account);

    public static Dictionary<string, Dictionary<string, int>> GetShopItem(int shopItemID, AutoGen.Account? account)
    {
        var article = new Dictionary<string, Dictionary<string, int>>();
        if (AutoGen.ShopItem.Resolve(shopItemID) is not { } item)
        {
            Log.ErrorOnce($"Shop item not found, item:{shopItemID}");
            return article;
        }
        var packs = ReadPacks(item, account);
        if (packs is not null) article[PACKS] = packs;
        if (ReadCost(item, packs) is { } cost) article[COST] = cost;
        return article;
    }

    /// <summary>The gold for more copies of a card when some are bought already: each costs one base price more than the last.</summary>
    public static int GetCardCost(int id, int curNum, int buyNum) =>
        AutoGen.Card.Resolve(id) is { } card ? Price(config => config.ShopCardCostBase, card.Rarity, curNum, buyNum) : 0;

    public static int GetMaterialCost(int id, int curNum, int buyNum) =>
        AutoGen.Item.Resolve(id) is { } item ? Price(config => config.ShopMaterialCostBase, item.MaterialRarity, curNum, buyNum) : 0;

    /// <summary>
    /// The diamonds for gold that the player lacks. Both sides reckon in single precision, or they would differ by a diamond.
    /// </summary>
    public static int GetResourceCost(int resource)
    {
        var config = KSGameConfigDataCenter.GConfig;
        var rate = resource switch
        {
            <= 1000 => config.ShopStoneToResource1,
            <= 10000 => config.ShopStoneToResource2,
            _ => config.ShopStoneToResource3,
        };
        return (int)MathF.Ceiling(resource / (float)rate);
    }

    /// <summary>Whether legendary chests come on offer at all.</summary>
    public static bool CheckLegendaryShop()
    {
        foreach (var shop in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.ShopConfig>())
            if (shop is { Type: AutoGen.EShopType.ChestOffer, Days: LegendaryChestDays }) return true;
        return false;
    }

    /// <summary>Whether the player can still buy the pack of an arena.</summary>
    public static bool CheckArenaPackShop() =>
        Lookups.Account is { } account
        && RecordTexts.Json(account, account.ShopArenas).Members().Any(arena => arena.Value.ValueKind == JsonValueKind.False);

    private static int Price(Func<AutoGen.GameConfig, string> prices, int rarity, int bought, int more)
    {
        if (more <= 0 || CoreObjectProxyManager.Instance.getDefaultCoreObject<AutoGen.GameConfig>() is not { } config) return 0;
        var bases = RecordTexts.Numbers(config, prices(config));
        return rarity >= 1 && rarity <= bases.Count
            ? ToPrice((Int128)bases[rarity - 1] * (((Int128)bought * more) + ((Int128)more * ((Int128)more + 1) / 2)))
            : 0;
    }

    /// <summary>A price beyond all purses stays one; it must not wrap round and become a gift.</summary>
    private static int ToPrice(Int128 sum) => (int)Int128.Clamp(sum, 0, int.MaxValue);
}
