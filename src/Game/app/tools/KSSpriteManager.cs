namespace Quorvex.Game;

/// <summary>The pictures that all screens share.</summary>
public static class KSSpriteManager
{
    /// <summary>Null when there is none of this name.</summary>
    public static Sprite? GetSprite(string name) => AssetBundleLoader.LoadAsset<Sprite>(Assets.SharedSprites, name);
}
