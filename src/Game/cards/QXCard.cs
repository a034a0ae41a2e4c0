namespace Quorvex.Game;

/// <summary>What is shown of a card beside its record. The content builder makes these of the card's own fields.</summary>
public sealed partial class QXCard
{
    public int ID;
    public KSGlobalEnum.CARD_RARITY Rarity;

    /// <summary>The drawing of a card that brings no figure.</summary>
    public Sprite? largeImage;

    /// <summary>The name of the figure that the picture is painted from, if there is no drawing.</summary>
    public string figure = "";

    /// <summary>What stands behind it: a place and its tone, as "garden.spring".</summary>
    public string scene = "";

    public int NameID;
    public int DescriptionID;
    public Info[] infoList = [];
    public Combination[] combinationList = [];
    public Tag[] tagList = [];

    public string name => QXLocalization.Get(NameID);
    public string description => QXLocalization.Get(DescriptionID);

    /// <summary>Another card that goes well with this one.</summary>
    public sealed class Combination
    {
        public int AssetID;
        public int DescriptionID;
    }

    public sealed class Tag
    {
        public int TagID;
    }
}
