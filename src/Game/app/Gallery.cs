namespace Quorvex.Game;

/// <summary>Shows what the engine can draw; stands in for the start-up until there is one.</summary>
internal static class Gallery
{
    public static void Show()
    {
        var bundles = Assets.Package?.Load<BuiltinAssetBundle>(nameof(BuiltinAssetBundle))?.AssetBundles ?? [];
        var file = Array.Find(bundles, bundle => bundle.Name == "gallery")?.Hash + ContentFolder.BundleExtension;
        if (Bundle.Open(ContentFolder.PathOf(Path.Combine(ContentFolder.Bundles, file)))?.Load<Node>("HOME") is { } home)
            home.Instantiate();
        else
            Log.Error("the gallery is missing from the content");
    }
}
