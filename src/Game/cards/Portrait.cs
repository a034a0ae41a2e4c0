namespace Quorvex.Game;

/// <summary>A player's face, the same in every list: it follows from his number.</summary>
public sealed class Portrait : Component
{
    /// <summary>How many faces there are: the pictures Face0, Face1 and so on.</summary>
    private const uint Faces = 8;

    /// <summary>Accounts that were made together shall look different: the golden ratio of all numbers keeps neighbours apart.</summary>
    private const uint Spread = 2654435761;

    public void Show(int account) => Node.Get<Image>()?.Sprite = KSSpriteManager.GetSprite($"Face{(uint)account * Spread / (uint.MaxValue / Faces + 1)}");
}
