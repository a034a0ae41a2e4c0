namespace Quorvex.Game;

/// <summary>Something won, with its number.</summary>
public sealed class UIBattleRewardItem : Component
{
    [Slot] private GoodsPicture m_Image;
    [Slot(Optional = true)] private Image? m_LabelIcon;
    [Slot] private Label m_LabelText;

    public GoodsPicture Picture => m_Image;

    public void SetLabel(Sprite? sprite, string text)
    {
        if (m_LabelIcon is not null)
            (m_LabelIcon.Sprite, m_LabelIcon.Node.Active) = (sprite, sprite is not null);
        m_LabelText.Text = text;
    }
}
