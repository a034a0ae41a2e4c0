namespace Quorvex.Game;

/// <summary>A player's face, the same in every list: it follows from his number.</summary>
public sealed class Portrait : Component
{
    /// <summary>How many faces there are: the pictures Face0, Face1 and so on.</summary>
    private const int Faces = 8;

    /// <summary>The numbers of accounts lie at even distances. With this one those who stand together in a list look different.</summary>
    private const uint Spread = 2146121005;

    public void Show(int account) => Node.Get<Image>()?.Sprite = KSSpriteManager.GetSprite($"Face{FaceOf(account)}");

    private static uint FaceOf(int account)
    {
        var bits = (uint)account * Spread;
        return (bits ^ bits >> 15) >> 4 & (Faces - 1);
    }
}
