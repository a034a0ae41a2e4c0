/*
 * Fills the tile of one gift: resources show a number with grouped digits, other goods a count
 * such as x3, and chests get a violet tile instead of a blue one.
 */
namespace Quorvex.Game;

/// <summary>Something that lies in a letter.</summary>
public sealed class UIMailAttachment : Component
{
    [Slot] private GoodsPicture m_Icon;
    [Slot] private Label m_CountText;

    public void Show(MailAttachment gift)
    {
        m_Icon.Show(gift.CID);
        m_CountText.Text = gift.CID.Category == AutoGen.Resources.Category ? Text.Of($"{gift.Number:N0}") : $"x{gift.Number}";
        Node.Get<Image>()?.Sprite = Assets.Art.Sprite(gift.CID.Category == AutoGen.ChestConfig.Category ? "panels/tile.violet" : "panels/tile.side-blue");
    }
}
