namespace Quorvex.Game;

/// <summary>Shows what the engine can draw; stands in for the start-up until there is one.</summary>
internal static class Gallery
{
    public static void Show()
    {
        AssetBundleLoader.Initialize();
        if (AssetBundleLoader.LoadAsset<Node>("gallery", "HOME") is { } home)
            home.Instantiate();
        else
            Log.Error("the gallery is missing from the content");
    }
}
