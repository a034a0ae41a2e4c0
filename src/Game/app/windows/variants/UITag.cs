namespace Quorvex.Game;

/// <summary>A small plate with a word on it.</summary>
public sealed class UITag : Component
{
    [Slot] private Label m_TagText;

    public string text { get => m_TagText.Text; set => m_TagText.Text = value; }
}
