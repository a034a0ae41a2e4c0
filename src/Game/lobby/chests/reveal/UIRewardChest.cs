using static Quorvex.KSGlobalEnum;

namespace Quorvex.Game;

/// <summary>Something from a chest, with how far it has brought the player.</summary>
public sealed class UIRewardChest : UIReward
{
    /// <summary>Its colour tells how rare the thing is.</summary>
    [Slot(Optional = true)] private Image? m_Plate;
    [Slot(Optional = true)] private Image? m_Bar;
    [Slot(Optional = true)] private Label? m_Owned;
    [Slot(Optional = true)] private Node? m_New;

    public override void Assign(Data? data)
    {
        base.Assign(data);
        if (data is null)
            return;
        m_Plate?.Sprite = Assets.Art.Sprite(PlateOf(data));
        m_Bar?.Sprite = data.Bar(data.After);
        m_Bar?.Fill = data.Part(data.After);
        m_Owned?.Text = Text.Format(data.Format, data.After);
        m_New?.Active = data.IsNew;
    }

    private static string PlateOf(Data data) => data.ResourceType switch
    {
        UIOpenChest.ChestType.RESOURCE or UIOpenChest.ChestType.STONE => "panels/tile.side-blue",
        UIOpenChest.ChestType.SCRAP => "panels/tile.amber",
        UIOpenChest.ChestType.MATERIAL => "panels/tile.violet",
        _ => $"panels/plate.{CardFace.PaintOf(data.Rarity)}",
    };
}
