namespace Quorvex.Game;

/// <summary>A chest to look at. The shared sprites have a picture for each kind.</summary>
public sealed class ChestPrefab : Component
{
    [Slot] private Image m_Picture;
    [Slot] private int m_ChestType;

    public int ChestType
    {
        get => m_ChestType;
        set => (m_ChestType, m_Picture.Sprite) = (value, KSGameTools.Chest2Sprite(value));
    }
}
