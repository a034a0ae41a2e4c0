namespace Quorvex.Game;

/// <summary>A wait for an asset, which is there afterwards unless something failed or it does not exist.</summary>
public sealed class AssetBundleLoaderAssetOperation : IEnumerator
{
    // The asset's own bundle is the last.
    private readonly IReadOnlyList<AssetBundleInfo> bundles;
    private readonly string name;
    private readonly Type type;
    private LoadRequest<object>? request;

    internal AssetBundleLoaderAssetOperation(IReadOnlyList<AssetBundleInfo> bundles, string assetName, Type assetType) =>
        (this.bundles, name, type, isError) = (bundles, assetName, assetType, bundles.Count == 0);

    /// <summary>For an asset of a bundle that nobody knows.</summary>
    public static AssetBundleLoaderAssetOperation Null { get; } = new([], "", typeof(object));

    public bool isError { get; private set; }

    public bool keepWaiting
    {
        get
        {
            if (request is null && !isError)
                Begin();
            return request is null ? !isError : request.MoveNext();
        }
    }

    public float progress => request?.Progress ?? 0;

    public object? asset => keepWaiting ? null : request?.Result;

    public object? Current => null;

    public bool MoveNext() => keepWaiting;

    public void Reset() => throw new NotSupportedException();

    /// <summary>Asks for the asset as soon as all bundles are open.</summary>
    private void Begin()
    {
        var isReady = true;
        foreach (var bundle in bundles)
        {
            isReady &= bundle.Settle();
            isError |= bundle.State == LoadState.Unload;
        }
        if (isReady && !isError)
            request = bundles[^1].Instance!.LoadAsync(name, type);
    }
}
