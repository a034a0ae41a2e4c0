namespace Quorvex.Game;

/// <summary>The mark that a guild has chosen: a ground, and a picture on it. Its place stays empty without a guild.</summary>
public sealed class UIGuildMark : Component
{
    [Slot] private Image m_Ground, m_Front;

    /// <param name="background">The name of the ground's picture.</param>
    /// <param name="front">That of the picture on it.</param>
    public void Assign(string background, string front)
    {
        Node.Active = !string.IsNullOrWhiteSpace(background);
        m_Ground.Sprite = KSSpriteManager.GetSprite(background);
        var picture = string.IsNullOrWhiteSpace(front) ? null : KSSpriteManager.GetSprite(front);
        m_Front.Node.Active = picture is not null;
        m_Front.Sprite = picture;
    }
}
