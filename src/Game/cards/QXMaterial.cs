namespace Quorvex.Game;

/// <summary>What is shown of an item or a currency. The content builder makes these of their records.</summary>
public sealed class QXMaterial
{
    public int ID;
    public KSGlobalEnum.CARD_RARITY Rarity;
    public Sprite? LargeIcon;
    public int DescriptionID;
    public int NameID;
    public Tag[] TagList = [];

    public string name => QXLocalization.Get(NameID);

    public sealed class Tag
    {
        public int TagID;
    }
}
