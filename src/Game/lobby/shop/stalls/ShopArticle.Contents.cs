using System.Text.Json;
using AutoGen;
using static Quorvex.KSShopConfigDataCenter;

namespace Quorvex.Game;

/// <summary>What an article holds, and how it is shown.</summary>
public sealed partial class ShopArticle
{
    /// <summary>A chest first, then cards, materials and money.</summary>
    public IReadOnlyList<Part> Contents { get; private set; } = [];

    /// <summary>The chest in it.</summary>
    public ChestConfig? Chest => Contents is [{ What: { Category: ChestConfig.Category, ID: var id } }, ..] ? ChestConfig.Resolve(id) : null;

    /// <summary>The item that is all of it.</summary>
    public int? Material => Contents is [{ What: { Category: Item.Category, ID: var id } }] ? id : null;

    public string Name => Contents switch
    {
        [{ What: { Category: Card.Category, ID: var card } }] when IsCopy => QXAssets.GetCard(card).name,
        [{ What: { Category: Item.Category, ID: var item } }] when IsCopy => QXAssets.GetMaterial(item).name,
        _ when Shop == EShopType.Zodiac => StarSign,
        // Everybody gets that of his own arena.
        [{ What.Category: ChestConfig.Category }] when Chest is { } chest => QXLocalization.Get(chest.NameID),
        _ => QXLocalization.Get(ShopItem.Resolve(ID)?.NameID ?? 0),
    };

    /// <summary>What stands under the picture.</summary>
    public string Amount => Contents switch
    {
        [{ What.Category: ChestConfig.Category }] => Text.Of($"<sprite=cards> {KSChestConfigDataCenter.GetChestConfig(Chest!.SerialNumber).Total:N0}"),
        [var single] => single.Amount,
        _ => string.Join("  ", Contents.Where(part => part.What.Category == Resources.Category)
            .Select(part => part.What.ID == KSGlobalDefine.RESOURCE_GOLD_ID ? part.Amount + " <sprite=0>" : part.Amount + " <sprite=1>")),
    };

    /// <summary>Tells that it holds three times as much as others; mostly empty.</summary>
    public string Triple => RecordTexts.TryNumber(OfIcon("X3"), out var text) ? QXLocalization.Get(text) : "";

    /// <summary>What a chest holds for certain, beside what all chests hold.</summary>
    public Part? Promise => Chest is { } chest && KSChestConfigDataCenter.GetChestExtends(chest.SerialNumber) is { } extends &&
        (extends.MustContent ?? extends.ChipContent ?? extends.MultipleContent ?? extends.ZodiacContent) is { Num: > 0 } content && content.ID != CoreID.Empty
            ? new(content.ID, QXLocalization.Get(KSGlobalString.SHOP_ONE_GRID_NUMBER, content.Num)) : null;

    /// <summary>The name of the sign that shines now.</summary>
    internal static string StarSign => RecordTexts.TryNumber(OfStarSign("Title"), out var text) ? QXLocalization.Get(text) : "";

    /// <summary>How the shop shows that sign: the text of its "Title", and "Zodiac", its decoration.</summary>
    internal static string OfStarSign(string key) =>
        Json.TryRead<Dictionary<string, string>>(KSZodiacActivityDataCenter.GetZodiacData().ShopPrefab, out var look) ? look.GetValueOrDefault(key, "") : "";

    public void Show(GoodsPicture picture)
    {
        if (!IsCopy && ShopItem.Resolve(ID)?.Icon is [(>= 'A' and <= 'Z'), ..] icon)
            picture.Show(KSSpriteManager.GetSprite(icon));
        else if (Contents.Count > 0)
            Contents[0].Show(picture);
    }

    /// <summary>The picture for the gold or the diamonds of a pack: it names them, or two articles that have such pictures.</summary>
    private string IconOf(string pack) =>
        ShopItem.Resolve(ID)?.Icon.Split(' ') is [var diamonds, var gold] && RecordTexts.TryNumber(pack == PACKS_STONE ? diamonds : gold, out var article)
            ? ShopItem.Resolve(article)?.Icon ?? "" : OfIcon(pack);

    private string OfIcon(string key) =>
        ShopItem.Resolve(ID) is { } item && RecordTexts.Json(item, item.Icon)?.Member(key) is { ValueKind: JsonValueKind.String } value ? value.GetString()! : "";

    private (EShopCostType, int) ReadPack()
    {
        var article = GetShopItem(ID);
        if (article.TryGetValue(PACKS, out var packs))
            Contents = [.. Read(packs)];
        return article.TryGetValue(COST, out var cost) && cost.Count > 0 && cost.First() is var (kind, value)
            ? (Enum.Parse<EShopCostType>(kind), value) : (EShopCostType.None, 0);
    }

    private IEnumerable<Part> Read(Dictionary<string, int> packs)
    {
        if (packs.TryGetValue(PACKS_CHEST, out var chest))
            yield return new(new(ChestConfig.Category, chest), "x1");
        var number = packs.GetValueOrDefault(ARGS_NUM);
        var most = packs.GetValueOrDefault(ARGS_RANGE);
        var count = most > number ? QXLocalization.Get(KSGlobalString.SHOP_RANGE, number, most) : $"x{number}";
        if (packs.TryGetValue(PACKS_CARD, out var card))
            yield return new(new(Card.Category, card), count);
        if (packs.TryGetValue(PACKS_MATERIAL, out var item))
            yield return new(new(Item.Category, item), count);
        if (packs.TryGetValue(PACKS_STONE, out var diamonds))
            yield return new(new(Resources.Category, KSGlobalDefine.RESOURCE_STONE_ID), Text.Of($"{diamonds:N0}"), IconOf(PACKS_STONE));
        if (packs.TryGetValue(PACKS_RESOURCE, out var gold))
            yield return new(new(Resources.Category, KSGlobalDefine.RESOURCE_GOLD_ID), Text.Of($"{gold:N0}"), IconOf(PACKS_RESOURCE));
    }

    /// <param name="What">A chest, a card, an item or a currency.</param>
    /// <param name="Amount">How much of it.</param>
    /// <param name="Icon">A sprite in place of its usual picture.</param>
    public readonly record struct Part(CoreID What, string Amount, string Icon = "")
    {
        public void Show(GoodsPicture picture)
        {
            if (Icon.Length > 0) picture.Show(KSSpriteManager.GetSprite(Icon));
            else picture.Show(What);
        }
    }
}
