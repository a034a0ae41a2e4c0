namespace Quorvex.Game;

/// <summary>Shows an emote: on a button of the picker, or in a bubble.</summary>
public sealed class QXEmoji : Component
{
    [Slot] private Image m_Picture;
    [Slot] private Label m_Text;

    /// <summary>Of the picker; a bubble has none.</summary>
    public Button? Button => Node.Get<Button>();

    public void Assign(QXEmojiAsset emoji)
    {
        m_Picture.Sprite = emoji.Picture;
        m_Picture.Node.Active = emoji.Picture is not null;
        m_Text.Text = emoji.TextID > 0 ? QXLocalization.Get(emoji.TextID) : "";
        m_Text.Node.Active = emoji.TextID > 0;
    }
}
