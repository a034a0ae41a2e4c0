namespace Quorvex.Game;

/// <summary>A player's face, the same in every list: it follows from his number.</summary>
public sealed class Portrait : Component
{
    /// <summary>Accounts lie at even distances. Of all numbers tried, this one lets those look most different who stand together in lists.</summary>
    private const uint Spread = 3088674009;

    /// <summary>The upper three bits are left: there are the pictures Face0 to Face7.</summary>
    private const int Shift = 29;

    public void Show(int account) => Node.Get<Image>()?.Sprite = KSSpriteManager.GetSprite($"Face{(uint)account * Spread >> Shift}");
}
