using AutoGen;

namespace Quorvex;

/// <summary>One of a stall's goods.</summary>
public abstract record QXShopItem
{
    /// <summary>A card, an item or a <see cref="ShopItem"/>, as the kind says.</summary>
    public int ID { get; set; }

    /// <summary>How often it can still be bought. What is sold copy by copy has limits of its own.</summary>
    public virtual int InStock => int.MaxValue;

    /// <summary>An empty entry for a stall of this type; none where the server sends no goods.</summary>
    public static QXShopItem? Create(EShopType type) => type switch
    {
        EShopType.Card => new QXShopItemCard(),
        EShopType.Material => new QXShopItemMaterial(),
        EShopType.ArenaPack => new QXShopItemArenaPack(),
        EShopType.ChestOffer => new QXShopItemChestOffer(),
        EShopType.OneGrid or EShopType.TwoGrid or EShopType.ThreeGrid or EShopType.Zodiac => new QXShopItemGrid(),
        >= EShopType.Banner1 and <= EShopType.Banner20 => new QXShopItemGrid(),
        _ => null,
    };

    public void Deserialize(ref ByteReader reader)
    {
        ID = reader.Int32();
        OnDeserialize(ref reader);
    }

    public void Serialize(ByteWriter writer)
    {
        writer.Int32(ID);
        OnSerialize(writer);
    }

    protected abstract void OnDeserialize(ref ByteReader reader);
    protected abstract void OnSerialize(ByteWriter writer);
}

public record QXShopItemCard : QXShopItem
{
    /// <summary>How many the player has bought already.</summary>
    public int Num { get; set; }

    protected override void OnDeserialize(ref ByteReader reader) => Num = reader.Int32();
    protected override void OnSerialize(ByteWriter writer) => writer.Int32(Num);
}

public sealed record QXShopItemMaterial : QXShopItemCard;

public record QXShopItemArenaPack : QXShopItem
{
    /// <summary>It has been bought.</summary>
    public bool Flag { get; set; }
    public override int InStock => Flag ? 0 : 1;

    protected override void OnDeserialize(ref ByteReader reader) => Flag = reader.Bool();
    protected override void OnSerialize(ByteWriter writer) => writer.Bool(Flag);
}

public sealed record QXShopItemChestOffer : QXShopItemArenaPack;

public sealed record QXShopItemGrid : QXShopItem
{
    /// <summary>How many the player may still buy.</summary>
    public int Num { get; set; }
    public override int InStock => Num;

    protected override void OnDeserialize(ref ByteReader reader) => Num = reader.Int32();
    protected override void OnSerialize(ByteWriter writer) => writer.Int32(Num);
}

/// <summary>An entry that the client makes itself, from the data sheet.</summary>
public sealed record QXShopCommon : QXShopItem
{
    public QXShopCommon(int id, int value) => (ID, Value) = (id, value);

    /// <summary>The one number that the stall shows: an amount, or the chest's configuration.</summary>
    public int Value { get; set; }

    protected override void OnDeserialize(ref ByteReader reader) => Value = reader.Int32();
    protected override void OnSerialize(ByteWriter writer) => writer.Int32(Value);
}
