namespace Quorvex.Game;

/// <summary>Opens the bundles of the battle with all they need.</summary>
internal static class BattleAssets
{
    public static T? Load<T>(string bundle, string name) where T : class => Open(bundle)?.Load<T>(name);

    private static Bundle? Open(string name)
    {
        if (Assets.Find(name) is { } open) return open;
        var all = Assets.Package?.Load<BuiltinAssetBundle>(nameof(BuiltinAssetBundle))?.AssetBundles ?? [];
        if (Array.Find(all, one => one.Name == name) is not { } bundle) return null;
        foreach (var needed in bundle.Dependencies)
            Open(needed);
        return Bundle.Open(ContentFolder.PathOf(Path.Combine(ContentFolder.Bundles, bundle.Hash + ContentFolder.BundleExtension)));
    }
}
