using AutoGen;

namespace Quorvex;

/// <summary>A stall whose goods the server chooses.</summary>
public sealed class QXShop : IPacked<QXShop>
{
    // Entries without a kind take no bytes, so nothing else bounds their number.
    private const int MostEmptyItems = 100;

    /// <summary>The stall's <see cref="ShopConfig"/>.</summary>
    public int ID { get; set; }
    public EShopType Type { get; set; }

    /// <summary>An entry is none where the stall's type has no kind of goods.</summary>
    public List<QXShopItem?> Items { get; set; } = [];

    /// <summary>When new goods come, in Unix seconds; 0 or less: never.</summary>
    public long Refresh { get; set; }

    public static QXShop Unpack(ref ByteReader reader)
    {
        var shop = new QXShop { ID = reader.Int32(), Type = (EShopType)reader.Int32() };
        var least = QXShopItem.Create(shop.Type) is null ? 0 : 5;
        var count = reader.LaxCount(least);
        if (least == 0 && count > MostEmptyItems) throw new InvalidDataException($"a stall of {count} empty goods");
        for (; count > 0; count--)
        {
            var item = QXShopItem.Create(shop.Type);
            item?.Deserialize(ref reader);
            shop.Items.Add(item);
        }
        shop.Refresh = reader.Int64();
        return shop;
    }

    public static void Pack(ByteWriter writer, QXShop value)
    {
        writer.Int32(value.ID);
        writer.Int32((int)value.Type);
        writer.Int32(value.Items.Count);
        foreach (var item in value.Items)
            item?.Serialize(writer);
        writer.Int64(value.Refresh);
    }
}
