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

    public int NameID;
    public int DescriptionID;
    public Info[] infoList = [];
    public Combination[] combinationList = [];
    public Tag[] tagList = [];

    /// <summary>A row that tells one figure of the card.</summary>
    public sealed partial class Info
    {
        public enum Formula
        {
            FixedValue, FieldNumber, StringID, LevelInterpreted, UnitHP, EffectDamage, EffectDamageAvg, EffectTowerDamage,
            CustomInterpreted, LeveledCustomInterpreted,
        }

        public enum Present { Detail, Brief, All }

        public Sprite? icon;

        /// <summary>A text with a place for the value.</summary>
        public int descriptionId;

        public Formula valueType;

        /// <summary>What the formula needs beside <see cref="linkId"/>, often a field: "Unit:100:Speed".</summary>
        public string parameter = "";

        /// <summary>The record that the formula reads.</summary>
        public int linkId;

        public Present present;
    }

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
