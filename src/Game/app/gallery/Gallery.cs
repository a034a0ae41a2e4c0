namespace Quorvex.Game;

/// <summary>Everything that screens are made of, to look at and to try, without account or server.</summary>
internal static class Gallery
{
    public static void Show()
    {
        foreach (var bundle in Assets.Package?.Load<BuiltinAssetBundle>(nameof(BuiltinAssetBundle))?.AssetBundles ?? [])
            Bundle.Open(ContentFolder.PathOf(Path.Combine(ContentFolder.Bundles, bundle.Hash + ContentFolder.BundleExtension)));
        CoreObjectProxyManager.Instance.loadBinary(File.ReadAllBytes(ContentFolder.PathOf(ContentFolder.DataSheet)));

        new Node("Tasks").Start<KSCoroutineManager>();
        if (ResourceBundle.Load<UIModulePanel>("ModulePanel")?.Instantiate() is { } panel && Assets.Find("gallery")?.Load<Node>("GALLERY") is { } gallery)
            gallery.Instantiate(panel.Root);
        else
            Log.Error("the gallery is missing from the content");
    }

    private static void Start<T>(this Node node) where T : Component, new()
    {
        node.SetParent(null);
        node.Add<T>();
    }
}
