namespace Quorvex.Game;

/// <summary>The mark that a guild has chosen: a ground, and a picture on it. Its place stays empty without a guild.</summary>
public sealed class UIGuildMark : Component
{
    [Slot] private Image m_Ground, m_Front;

    /// <summary>The names of what is shown, as guilds keep them.</summary>
    public string Back { get; private set; } = "";
    public string Front { get; private set; } = "";

    /// <param name="background">The name of the ground's picture.</param>
    /// <param name="front">That of the picture on it.</param>
    public void Assign(string? background, string? front)
    {
        (Back, Front) = (background ?? "", front ?? "");
        Node.Active = !string.IsNullOrWhiteSpace(background);
        m_Ground.Sprite = KSSpriteManager.GetSprite(Back);
        var picture = string.IsNullOrWhiteSpace(front) ? null : KSSpriteManager.GetSprite(front);
        m_Front.Node.Active = picture is not null;
        m_Front.Sprite = picture;
    }
}
