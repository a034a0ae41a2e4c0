using AutoGen;
using static Quorvex.KSShopConfigDataCenter;

namespace Quorvex.Game;

/// <summary>What a stall sells at one place: a card or a material copy by copy, each dearer than the last, or a pack at a fixed price.</summary>
public sealed partial class ShopArticle
{
    private readonly QXShopItem entry;
    private readonly int price;

    public ShopArticle(EShopType shop, QXShopItem entry)
    {
        (Shop, this.entry) = (shop, entry);
        if (IsCopy)
            (CostType, Contents) = (EShopCostType.Resource, [new(new(shop == EShopType.Card ? Card.Category : Item.Category, entry.ID), "")]);
        else
            (CostType, price) = ReadPack();
    }

    public EShopType Shop { get; }
    public int ID => entry.ID;
    public EShopCostType CostType { get; }

    /// <summary>The player chooses how many he takes.</summary>
    public bool IsCopy => Shop is EShopType.Card or EShopType.Material;

    /// <summary>Of a card or a material.</summary>
    public KSGlobalEnum.CARD_RARITY Rarity => Shop == EShopType.Card ? QXAssets.GetCard(ID).Rarity : QXAssets.GetMaterial(ID).Rarity;

    /// <summary>How often it can still be bought.</summary>
    public int InStock => entry is QXShopItemCard copy ? GetMostCopies(Shop, ID) - copy.Num : entry.InStock;

    /// <summary>The same thing at the same price. What an article holds can change with the star sign and the player's arena.</summary>
    public bool IsAs(ShopArticle other) => PriceOf(1) == other.PriceOf(1) && Contents.SequenceEqual(other.Contents);

    public int PriceOf(int count) => Shop switch
    {
        EShopType.Card => GetCardCost(ID, Bought, count),
        EShopType.Material => GetMaterialCost(ID, Bought, count),
        _ => price,
    };

    public bool CanPay(int count) => CostType switch
    {
        EShopCostType.Resource => QXClient.Account?.Gold >= PriceOf(count),
        EShopCostType.Stone => QXClient.Account?.Diamond >= PriceOf(count),
        _ => true,
    };

    /// <summary>The price as buttons show it.</summary>
    public string PriceText(int count) => CostType switch
    {
        EShopCostType.Resource => KSGameTools.Price(PriceOf(count), QXClient.Account?.Gold, "0"),
        EShopCostType.Stone => KSGameTools.Price(PriceOf(count), QXClient.Account?.Diamond, "1"),
        EShopCostType.Free => QXLocalization.Get(KSGlobalString.FREE),
        EShopCostType.NTD => KsIapHelper.GetProductMetadata($"{ID}")?.PriceText ?? "",
        _ => "",
    };

    /// <summary>Counts a purchase until the server sends the next list.</summary>
    public void Take(int count)
    {
        switch (entry)
        {
            case QXShopItemCard copy: copy.Num += count; break;
            case QXShopItemGrid offer: offer.Num -= count; break;
            case QXShopItemArenaPack pack: pack.Flag = true; break;
        }
    }

    private int Bought => (entry as QXShopItemCard)?.Num ?? 0;
}
