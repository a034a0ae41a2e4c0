namespace Quorvex.Game;

/// <summary>
/// Fetches all bundles that a content server has in another version. What has come stays, whatever happens then: the next try
/// goes on from there.
/// </summary>
public sealed class LoaderPullOperation
{
    private const int BufferSize = 1 << 20, Megabyte = 1 << 20, NoticeFrom = 10 * Megabyte;

    /// <summary>Seconds without a byte that end a request.</summary>
    private const double Silence = 15;

    private readonly string url, manifest;
    private readonly KSCoroutineState task;
    private readonly byte[] buffer = new byte[BufferSize];
    private bool isBroken, isRestRefused;

    /// <param name="url">The folder of this platform's bundles, with a slash at its end.</param>
    /// <param name="manifestFilename">The bundle there that lists all others.</param>
    internal LoaderPullOperation(string url, string manifestFilename)
    {
        (this.url, manifest) = (url, manifestFilename);
        task = KSCoroutineManager.StartCoroutineFull(Pull());
    }

    public bool keepWaiting => task.IsRunning;

    /// <summary>From 0 to 1; it moves with the bundles, not with the list.</summary>
    public float progress { get; private set; }

    public bool isError { get; private set; }

    private IEnumerator Pull()
    {
        isError = true;
        var offer = new Offer();
        yield return ReadOffer(offer);
        if (offer.Bundles is not { } bundles)
            yield break;
        var cached = AssetBundleLoader.CachedBundles();
        var wanted = bundles.Where(bundle => CachedAssetBundles.IsHash(bundle.Hash) && cached.GetValueOrDefault(bundle.Name)?.Hash != bundle.Hash).ToList();
        yield return Announce(wanted.Where(static bundle => !IsHere(bundle.Hash)));

        var (isWhole, replaced) = (true, new List<string>());
        for (var i = 0; i < wanted.Count; i++)
        {
            var (bundle, from) = (wanted[i], i / (float)wanted.Count);
            if (!IsHere(bundle.Hash))
                yield return Fetch(bundle, AssetBundleLoader.CacheFileOf(bundle.Hash), part => progress = from + part / wanted.Count);
            isWhole = IsHere(bundle.Hash);
            if (!isWhole)
                break;
            if (cached.GetValueOrDefault(bundle.Name) is { Builtin: false } old)
                replaced.Add(old.Hash);
            cached[bundle.Name] = new() { Name = bundle.Name, Dependencies = bundle.Dependencies, Hash = bundle.Hash, Builtin = AssetBundleLoader.IsBuiltin(bundle.Hash) };
        }
        AssetBundleLoader.SaveManifest(cached.Values);
        // Not before: whoever ends the game during the download starts it with the old ones.
        replaced.ForEach(AssetBundleLoader.Remove);
        isError = !isWhole;
        progress = isWhole ? 1 : progress;
    }

    private static bool IsHere(string hash) => AssetBundleLoader.IsBuiltin(hash) || File.Exists(AssetBundleLoader.CacheFileOf(hash));

    private IEnumerator ReadOffer(Offer offer)
    {
        var file = AssetBundleLoader.CacheFileOf("manifest") + ".tmp";
        Directory.CreateDirectory(AssetBundleLoader.LoaderPath); // which the start may have had no right to
        File.Delete(file);
        yield return Load(url + manifest, file, static _ => { });
        if (Bundle.Open(file) is { } list)
        {
            offer.Bundles = list.Load<AssetBundleManifest>(nameof(AssetBundleManifest))?.AssetBundles;
            list.Close(destroyAssets: true);
        }
        File.Delete(file);
    }

    /// <summary>A large download is told before it begins.</summary>
    private IEnumerator Announce(IEnumerable<AssetBundleManifest.Entry> missing)
    {
        HttpRequest[] sizes = [.. missing.Select(bundle => new HttpRequest("HEAD", url + bundle.Name) { TimeLimit = TimeSpan.FromSeconds(Silence) }.Send())];
        long all = 0;
        foreach (var request in sizes)
        {
            yield return request;
            if (request is { Error: null, Status: 200 } && long.TryParse(request.Header("Content-Length"), out var size))
                all += size;
            request.Dispose();
        }
        // A player who wants to quit instead is asked over it, and nothing begins before he has answered.
        if (all >= NoticeFrom)
            yield return UIMessage.Instance?.WaitClick(
                QXLocalization.Get(KSGlobalString.DOWNLOAD_BYTES_NOTICE, all / Megabyte), QXLocalization.Get(KSGlobalString.CONFIRM), waitOthers: false);
    }

    /// <summary>
    /// The file gets its name only when it holds what the name says. A wrong one is loaded once anew, and so is one whose rest the
    /// server does not send; any other piece is kept for the next try.
    /// </summary>
    private IEnumerator Fetch(AssetBundleManifest.Entry bundle, string file, Action<float> tell)
    {
        var unfinished = file + ".tmp";
        for (var tries = 0; tries < 2; tries++)
        {
            yield return Load(url + bundle.Name, unfinished, tell, isAnew: tries > 0);
            if (isBroken && !isRestRefused)
                yield break;
            if (BundleHash.OfFile(unfinished) == bundle.Hash)
            {
                File.Move(unfinished, file, overwrite: true);
                yield break;
            }
            if (!isRestRefused)
                File.Delete(unfinished);
        }
    }

    private IEnumerator Load(string address, string file, Action<float> tell, bool isAnew = false)
    {
        using var download = new DownloadHandlerStream(address, file, buffer, isAnew);
        download.Request.Send();
        for (var (last, since) = (-1L, Clock.Real); !download.Request.IsDone && Clock.Real - since < Silence;)
        {
            if (download.Received != last)
                (last, since) = (download.Received, Clock.Real);
            tell(download.Request.Progress);
            yield return null;
        }
        isRestRefused = download.IsRestRefused;
        isBroken = !download.Request.IsDone || download.Request.Error is not null;
        if (isBroken)
            Log.Warning($"[QXLoader] {address}: {download.Request.Error ?? "nothing comes"}");
    }

    private sealed class Offer
    {
        public AssetBundleManifest.Entry[]? Bundles { get; set; }
    }
}
