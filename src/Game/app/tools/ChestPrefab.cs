namespace Quorvex.Game;

/// <summary>A chest to look at. The shared sprites have two pictures for each kind: closed, and open with its lid up.</summary>
public sealed class ChestPrefab : Component
{
    [Slot] private Image m_Picture;
    [Slot] private int m_ChestType;

    public int ChestType
    {
        get => m_ChestType;
        set
        {
            m_ChestType = value;
            Refresh();
        }
    }

    public bool IsOpen
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    private void Refresh() => m_Picture.Sprite = KSSpriteManager.GetSprite($"{(IsOpen ? "ChestOpen" : "Chest")}{m_ChestType}");
}
