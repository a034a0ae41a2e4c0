namespace Quorvex.Game;

/// <summary>Assets by a path: "window/SHOP" is the asset SHOP of the bundle "resource/window". A name alone belongs to "resource/default".</summary>
public static class ResourceBundle
{
    private const string AssetBundleRoot = "resource/", DefaultAssetBundleName = "default";

    /// <summary>Null when there is none of this type. A component type gives the component on the template's root.</summary>
    public static T? Load<T>(string assetName) where T : class => Load(assetName, typeof(T)) as T;

    public static object? Load(string assetName, Type type) => AssetBundleLoader.LoadAsset(SplitPathName(ref assetName), assetName, type);

    public static AssetBundleLoaderAssetOperation LoadAsync<T>(string assetName) where T : class => LoadAsync(assetName, typeof(T));

    public static AssetBundleLoaderAssetOperation LoadAsync(string assetName, Type type) =>
        AssetBundleLoader.LoadAssetAsync(SplitPathName(ref assetName), assetName, type);

    /// <summary>Gives the bundle and leaves the asset's own name.</summary>
    public static string SplitPathName(ref string assetName)
    {
        var slash = assetName.LastIndexOf('/');
        if (slash < 1)
            return AssetBundleRoot + DefaultAssetBundleName;
        var folder = assetName[..slash];
        assetName = assetName[(slash + 1)..];
        return AssetBundleRoot + folder;
    }
}
