namespace Quorvex.Game;

/// <summary>The mark of a guild: a picture on its ground, wherever a guild is named.</summary>
public sealed class UIGuildMark : Component
{
    [Slot] private Image _Back, _Front;

    /// <summary>The names of what is shown, as guilds keep them.</summary>
    public string Back { get; private set; } = "";
    public string Front { get; private set; } = "";

    public void Assign(string? iconBack, string? iconFront)
    {
        (Back, Front) = (iconBack ?? "", iconFront ?? "");
        _Back.Sprite = Back.Length == 0 ? null : KSSpriteManager.GetSprite(Back);
        _Front.Node.Active = Front.Length > 0;
        if (Front.Length > 0)
            _Front.Sprite = KSSpriteManager.GetSprite(Front);
    }
}
