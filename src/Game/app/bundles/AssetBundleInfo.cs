namespace Quorvex.Game;

public enum LoadState { Unload, Loading, Loaded }

/// <summary>A bundle that the game knows, open or not.</summary>
public sealed class AssetBundleInfo(CachedAssetBundle cached)
{
    public CachedAssetBundle CachedInfo { get; internal set; } = cached;
    public Bundle? Instance { get; private set; }

    public LoadState State => Instance is not null ? LoadState.Loaded : request is not null ? LoadState.Loading : LoadState.Unload;

    private LoadRequest<Bundle>? request;

    /// <summary>Opens the file at once, also when that has begun in the background.</summary>
    internal bool Load()
    {
        request = null;
        Instance ??= Bundle.Open(AssetBundleLoader.GetAssetBundlePath(this));
        return Instance is not null;
    }

    internal void LoadAsync()
    {
        if (State == LoadState.Unload)
            request = Bundle.OpenAsync(AssetBundleLoader.GetAssetBundlePath(this));
    }

    /// <summary>Takes over what has been opened in the background. False while that goes on.</summary>
    internal bool Settle()
    {
        if (request is null)
            return true;
        if (request.MoveNext())
            return false;
        (Instance, request) = (request.Result, null);
        return true;
    }

    internal void Unload(bool unloadAllObjects)
    {
        Instance?.Close(unloadAllObjects);
        // What is still being opened is never looked at.
        (Instance, request) = (null, null);
    }
}
