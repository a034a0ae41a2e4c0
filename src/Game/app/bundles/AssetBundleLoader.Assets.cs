namespace Quorvex.Game;

/// <summary>Assets by bundle and name. Bundles open when first asked for, and with them all that they depend on.</summary>
public static partial class AssetBundleLoader
{
    /// <summary>Null when there is none of this type.</summary>
    public static object? LoadAsset(string assetBundleName, string assetName, Type type) =>
        LoadAssetBundle(assetBundleName)?.Instance?.Load(assetName, type);

    public static T? LoadAsset<T>(string assetBundleName, string assetName) where T : class =>
        LoadAsset(assetBundleName, assetName, typeof(T)) as T;

    /// <summary>Null when the bundle, or one that it depends on, cannot be opened.</summary>
    public static AssetBundleInfo? LoadAssetBundle(string assetBundleName)
    {
        if (!s_AssetBundles.TryGetValue(assetBundleName, out var bundle))
            return null;
        foreach (var name in bundle.CachedInfo.Dependencies)
            if (!s_AssetBundles.TryGetValue(name, out var needed) || !needed.Load())
                return null;
        return bundle.Load() ? bundle : null;
    }

    /// <summary>A wait for an asset; ends with an error when its bundle, or one that it depends on, cannot be opened.</summary>
    public static AssetBundleLoaderAssetOperation LoadAssetAsync(string assetBundleName, string assetName, Type type)
    {
        var all = Open(assetBundleName);
        return all.Count == 0 ? AssetBundleLoaderAssetOperation.Null : new(all, assetName, type);
    }

    /// <summary>Begins to open a bundle, and those that it depends on, before anybody asks for an asset. Null when one is unknown.</summary>
    public static AssetBundleInfo? LoadAssetBundleAsync(string assetBundleName) => Open(assetBundleName).LastOrDefault();

    /// <summary>Closes one bundle; those that it depends on stay open for others.</summary>
    /// <param name="unloadAllObjects">Ends its templates and data too; otherwise those in use live on.</param>
    public static void Unload(AssetBundleInfo bundle, bool unloadAllObjects)
    {
        if (bundle.State == LoadState.Loaded)
            bundle.Unload(unloadAllObjects);
    }

    /// <param name="unloadAllObjects">Ends templates and data too; otherwise those in use live on.</param>
    public static void UnloadAll(bool unloadAllObjects)
    {
        foreach (var bundle in s_AssetBundles.Values)
            bundle.Unload(unloadAllObjects);
    }

    /// <summary>The bundle is the last; none when one of them is unknown.</summary>
    private static List<AssetBundleInfo> Open(string assetBundleName)
    {
        var all = new List<AssetBundleInfo>();
        if (!s_AssetBundles.TryGetValue(assetBundleName, out var bundle))
            return all;
        foreach (var name in bundle.CachedInfo.Dependencies)
        {
            if (!s_AssetBundles.TryGetValue(name, out var needed))
                return [];
            all.Add(needed);
        }
        all.Add(bundle);
        foreach (var info in all)
            info.LoadAsync();
        return all;
    }
}
