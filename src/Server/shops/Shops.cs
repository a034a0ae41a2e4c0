/*
 * Sells a player goods for gold, diamonds or nothing, and hands out what has been paid for
 * otherwise. Buy checks the article, takes the price and only then calls Deliver; single cards and
 * materials go through BuyCopies instead, where the price depends on the copies bought before.
 * Articles for real money are cleared by CheckOrder and handed out by Deliver, which neither
 * checks nor charges. Both ways of selling note the sale in the shelves, whose counts set the next
 * price and limit of copies.
 */
using AutoGen;
using static Quorvex.KSShopConfigDataCenter;

namespace Quorvex.Server;

/// <summary>Sells. Price, contents and stock come from the lookups and lists that the client shows.</summary>
public sealed class Shops(World world, Player player, long now)
{
    private const int MostAtOnce = 10000;

    private readonly Shelves shelves = new(world, player, now);
    private readonly Rewards rewards = new(world, player);

    /// <summary>The stalls whose goods the server chooses.</summary>
    public List<QXShop> Stalls(EShopType type) => shelves.Stalls(type);

    public void StartDay() => shelves.StartDay();

    /// <param name="opened">What was in the chests that have been bought.</param>
    public ErrorCode Buy(EShopType type, int id, int count, out OpenedChest? opened)
    {
        opened = null;
        // The lower bound keeps a zero or negative count from making the price zero or negative;
        // the upper one keeps an int price times count far within a long.
        if (count is < 1 or > MostAtOnce) return ErrorCode.ERROR_INVALID_PARAMS;
        if (type is EShopType.Card or EShopType.Material) return BuyCopies(type, id, count);
        if (Check(type, id, count) is not ErrorCode.SUCCEED and var refusal) return refusal;
        if (!GetShopItem(id, player.Account).TryGetValue(COST, out var cost) || cost.Count == 0)
            return ErrorCode.ERROR_SHOP_COST_TYPE_WRONG;
        // Only the first entry counts: Stone with 30 and a count of 4 asks for 120 diamonds.
        var (currency, price) = cost.First();
        switch (Enum.Parse<EShopCostType>(currency))
        {
            case EShopCostType.Free: break;
            // The guard itself pays. When it succeeds this case does not match, and control falls
            // to the case for Resource or Stone below, which leaves the switch for delivery.
            case EShopCostType.Resource when !rewards.TryPayGold((long)price * count): return ErrorCode.ERROR_SHOP_COST_NOT_ENOUGH;
            case EShopCostType.Stone when !rewards.TryPayDiamonds((long)price * count): return ErrorCode.ERROR_SHOP_COST_NOT_ENOUGH;
            case EShopCostType.Resource or EShopCostType.Stone: break;
            default: return ErrorCode.ERROR_SHOP_COST_TYPE_WRONG;
        }
        opened = Deliver(type, id, count);
        return ErrorCode.SUCCEED;
    }

    /// <summary>Whether the player could buy something with real money now.</summary>
    public ErrorCode CheckOrder(EShopType type, int id) =>
        Check(type, id, 1) is not ErrorCode.SUCCEED and var refusal ? refusal
        : ShopItem.Resolve(id)!.CostType == EShopCostType.NTD ? ErrorCode.SUCCEED : ErrorCode.ERROR_SHOP_COST_TYPE_WRONG;

    /// <summary>Hands out what is paid for.</summary>
    public OpenedChest? Deliver(EShopType type, int id, int count = 1)
    {
        var packs = GetShopItem(id, player.Account).GetValueOrDefault(PACKS) ?? [];
        shelves.Sold(type, id, count);
        var goods = new Goods();
        goods.Add(Goods.GoldID, (long)packs.GetValueOrDefault(PACKS_RESOURCE) * count);
        goods.Add(Goods.DiamondID, (long)packs.GetValueOrDefault(PACKS_STONE) * count);
        if (packs.TryGetValue(PACKS_CARD, out var card)) goods.Add(new(Card.Category, card), (long)packs[ARGS_NUM] * count);
        if (packs.TryGetValue(PACKS_MATERIAL, out var item)) goods.Add(new(Item.Category, item), Amount(packs, count));
        rewards.Give(goods);
        if (type == EShopType.Subscription && GetShopList(type, player.Account)?.Find(article => article.ID == id) is { Value: var days })
            Subscriptions.Extend(player.Account, days * count, now);
        return packs.TryGetValue(PACKS_CHEST, out var chest) && ChestConfig.Resolve(chest) is { } kind ? rewards.Open(kind, count) : null;
    }

    private ErrorCode Check(EShopType type, int id, int count)
    {
        List<QXShopItem?>? articles = GetShopList(type, player.Account)?.ConvertAll(QXShopItem? (article) => article);
        // Stalls are searched only where GetShopList gives null; an empty list stays and ends in
        // not found.
        articles ??= Stalls(type).Find(stall => stall.Type == type)?.Items;
        if (articles is null) return ErrorCode.ERROR_SHOP_NOT_OPENED;
        var found = articles.Find(article => article!.ID == id);
        return found is null ? ErrorCode.ERROR_SHOP_ITEM_NOT_FOUND
            : count > found.InStock ? ErrorCode.ERROR_SHOP_ITEM_NOT_ENOUGH : ErrorCode.SUCCEED;
    }

    /// <summary>Single cards and materials, each copy dearer than the last.</summary>
    private ErrorCode BuyCopies(EShopType type, int id, int count)
    {
        // The entries double as the offer: an article not yet bought needs one with 0, or it is
        // refused as not found.
        if (!shelves.Bought(type).TryGetValue(id, out var bought)) return ErrorCode.ERROR_SHOP_ITEM_NOT_FOUND;
        if (bought + count > GetMostCopies(type, id)) return ErrorCode.ERROR_SHOP_ITEM_NOT_ENOUGH;
        var isCard = type == EShopType.Card;
        var price = isCard ? GetCardCost(id, bought, count) : GetMaterialCost(id, bought, count);
        if (!rewards.TryPayGold(price)) return ErrorCode.ERROR_SHOP_COST_NOT_ENOUGH;
        shelves.Sold(type, id, count);
        rewards.Give(new(isCard ? Card.Category : Item.Category, id), count);
        return ErrorCode.SUCCEED;
    }

    /// <summary>Some packs hold any number up to a greatest one.</summary>
    private long Amount(Dictionary<string, int> packs, int count)
    {
        var (least, most) = (packs[ARGS_NUM], packs.GetValueOrDefault(ARGS_RANGE));
        // Without ARGS_RANGE most is 0 and the amount is fixed: 5 with a count of 3 gives 15.
        if (most <= least) return (long)least * count;
        var luck = rewards.NewLuck();
        // Each pack draws for itself, so three packs give the sum of three draws, not three times
        // one.
        return Enumerable.Range(0, count).Sum(_ => (long)luck.Between(least, most));
    }
}
