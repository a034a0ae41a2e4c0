namespace Quorvex.Game;

/// <summary>
/// All bundles by name: first those that came with the program, later the newer ones of a content server. A file is named
/// by the hash of its content; the manifest in the cache folder tells which one is current.
/// </summary>
public static partial class AssetBundleLoader
{
    private const string ManifestFile = ".manifest", RemoveListFile = ".rmlist";

    private static readonly Dictionary<string, AssetBundleInfo> s_AssetBundles = new(StringComparer.Ordinal);

    /// <summary>The cache of downloaded bundles.</summary>
    public static string LoaderPath => Path.Combine(Platform.DataFolder, ".loader");

    /// <summary>The bundles that came with the program.</summary>
    public static string BuiltinPath => Path.Combine(Platform.ContentFolder, ContentFolder.Bundles);

    public static string GetAssetBundlePath(AssetBundleInfo bundle) =>
        FileOf(bundle.CachedInfo.Builtin ? BuiltinPath : LoaderPath, bundle.CachedInfo.Hash);

    /// <summary>Prepares cache and table, at every start and restart.</summary>
    public static void Initialize()
    {
        Log.Write($"[AssetBundleLoader] initalize with GUID '{Platform.BuildId}'");
        UnloadAll(unloadAllObjects: false);
        RemoveOld();
        var manifest = ReadManifest();
        if (manifest is null || manifest.Version != CachedAssetBundles.CurrentVersion() || !Array.TrueForAll(manifest.AssetBundles, Opens))
            manifest = RestoreFactoryState();
        s_AssetBundles.Clear();
        foreach (var entry in manifest.AssetBundles)
            s_AssetBundles[entry.Name] = new(entry);
    }

    /// <summary>Takes over the manifest after a download. False when a bundle in use has changed: then all must start anew.</summary>
    public static bool TryReload()
    {
        if (ReadManifest() is not { } manifest)
            return false;
        foreach (var entry in manifest.AssetBundles)
        {
            if (!s_AssetBundles.TryGetValue(entry.Name, out var known))
                s_AssetBundles.Add(entry.Name, new(entry));
            else if (known.CachedInfo.Hash == entry.Hash)
                continue;
            else if (known.State != LoadState.Unload)
                return false;
            else
                known.CachedInfo = entry;
        }
        return true;
    }

    /// <summary>Brings the cache up to what a content server has; <see cref="TryReload"/> takes it over.</summary>
    public static LoaderPullOperation PullFromURL(string url, string manifestFilename) => new(url, manifestFilename);

    /// <summary>The next start begins with what came with the program, and loads all else anew: for when a download is damaged.</summary>
    public static void ForgetDownloads() => TryDelete(Path.Combine(LoaderPath, ManifestFile));

    /// <summary>What has been downloaded takes the place of what came with the program.</summary>
    public static bool IsDownloaded(string assetBundleName) => s_AssetBundles.TryGetValue(assetBundleName, out var bundle) && !bundle.CachedInfo.Builtin;

    internal static string CacheFileOf(string hash) => FileOf(LoaderPath, hash);

    /// <summary>The program came with this file, and can use it where it lies.</summary>
    internal static bool IsBuiltin(string hash) => !CachedAssetBundles.GetBuiltinCaches().Compressed && File.Exists(FileOf(BuiltinPath, hash));

    /// <summary>The bundles of the manifest whose files are there.</summary>
    internal static Dictionary<string, CachedAssetBundle> CachedBundles() => (ReadManifest()?.AssetBundles ?? [])
        .Where(bundle => bundle.Builtin || File.Exists(CacheFileOf(bundle.Hash))).ToDictionary(bundle => bundle.Name);

    internal static void SaveManifest(IEnumerable<CachedAssetBundle> bundles) => CachedAssetBundles.SaveManifest(Path.Combine(LoaderPath, ManifestFile), bundles);

    /// <summary>Deletes a file that nobody needs any more, at the next start if it is in use.</summary>
    internal static void Remove(string hash)
    {
        if (!TryDelete(CacheFileOf(hash)))
            File.AppendAllText(Path.Combine(LoaderPath, RemoveListFile), hash + ",");
    }

    private static string FileOf(string folder, string hash) => Path.Combine(folder, hash + ContentFolder.BundleExtension);

    /// <summary>The start needs some of the bundles before it can load any of them anew.</summary>
    private static bool Opens(CachedAssetBundle bundle)
    {
        if (bundle.Builtin)
            return true;
        var file = Bundle.Open(CacheFileOf(bundle.Hash));
        file?.Close(destroyAssets: false);
        return file is not null;
    }

    private static CachedAssetBundles? ReadManifest()
    {
        var path = Path.Combine(LoaderPath, ManifestFile);
        try
        {
            return File.Exists(path) ? CachedAssetBundles.Parse(File.ReadAllText(path)) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[AssetBundleLoader] the manifest cannot be read: {error.Message}");
            return null;
        }
    }

    /// <summary>Deletes files that a download has replaced. What is still in use waits for the next start.</summary>
    private static void RemoveOld()
    {
        var list = Path.Combine(LoaderPath, RemoveListFile);
        if (!File.Exists(list))
            return;
        var left = File.ReadAllText(list).Split(',').Where(hash => CachedAssetBundles.IsHash(hash) && !TryDelete(FileOf(LoaderPath, hash))).ToArray();
        File.Delete(list);
        if (left.Length > 0)
            File.WriteAllText(list, string.Concat(left.Select(hash => hash + ",")));
    }

    private static bool TryDelete(string file)
    {
        try
        {
            File.Delete(file);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Forgets all downloads and starts again from the bundles that came with the program.</summary>
    private static CachedAssetBundles RestoreFactoryState()
    {
        var builtin = CachedAssetBundles.GetBuiltinCaches();
        var bundles = Array.ConvertAll(builtin.AssetBundles, bundle => new CachedAssetBundle
        {
            Name = bundle.Name,
            Dependencies = bundle.Dependencies,
            Hash = bundle.Hash,
            Builtin = !builtin.Compressed,
        });
        try
        {
            if (Directory.Exists(LoaderPath))
                Directory.Delete(LoaderPath, recursive: true);
            Directory.CreateDirectory(LoaderPath);
            if (builtin.Compressed)
                foreach (var bundle in bundles)
                    AssetBundleLoaderUtility.DeflateAssetBundle(FileOf(BuiltinPath, bundle.Hash), FileOf(LoaderPath, bundle.Hash));
            CachedAssetBundles.SaveManifest(Path.Combine(LoaderPath, ManifestFile), bundles);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // What lies beside the program can be used all the same; the next start tries again.
            Log.Error($"[AssetBundleLoader] the cache cannot be written: {error.Message}");
        }
        return new() { AssetBundles = bundles };
    }
}
