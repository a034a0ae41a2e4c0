namespace Quorvex.Game;

/// <summary>
/// The module that starts the game. It brings the content up to date, logs in, and chooses the next module. It never gives up:
/// what fails is told, and tried again.
/// </summary>
public sealed partial class QXInitial : QXModule
{
    private const float ServerPatience = 2, ServerStart = 15, ConfigurationPatience = 10;

    public override IEnumerator OnLoad()
    {
        // A lobby that was left in the middle of something may still ask to wait for it.
        UIMessage.Instance?.Clear();
        // The server takes as long to start as the town to be read.
        yield return ResourceBundle.LoadAsync<QXModule>($"mod/{QXModuleManager.Modules.LOBBY}");
        yield return Timed(nameof(WaitForServer), WaitForServer());
        // A server on this machine needs no network.
        if (KSAssetBundleSettings.LocalURL.Length == 0)
            yield return WaitFor(static () => Platform.IsOnline, KSGlobalString.NO_NETWORK, after: 0);
        var identity = StartTask(Identify());
        yield return Timed(nameof(Download), Download());
        AssetBundleLoader.LoadAsset<QXFontsBundle>("module/fonts", "fonts")?.Apply();
        // Buttons look for their sounds in open bundles.
        AssetBundleLoader.LoadAssetBundle("sounds");
        yield return Timed(nameof(LoadCards), LoadCards());
        yield return Timed(nameof(Configure), Configure());
        LoadRecords();
        yield return Timed(nameof(KsIapHelper), KsIapHelper.InitializeWaitable());
        yield return identity;
        yield return Timed(nameof(Login), Login(ErrorCode.WAITING));
    }

    /// <summary>What follows is still a part of the start, for which the loading screen stays.</summary>
    public override void OnLoaded()
    {
        QXModuleManager.Loading?.Show = true;
        StartTask(SelectModule());
    }

    /// <summary>As long as something is told the player can leave the game; else there is nothing to ask.</summary>
    public override bool GoBack() => UIMessage.Instance is not { isShown: true };

    /// <summary>One beside the game that does not start is told. It is tried again by itself, and the box goes when it comes.</summary>
    private static IEnumerator WaitForServer()
    {
        while (!IsThere())
        {
            var (since, reason) = (Clock.Real, "");
            yield return WaitFor(
                () => IsThere() || (reason = LocalServer.TakeReason()).Length > 0 || Clock.Real - since >= ServerStart, KSGlobalString.WAITING, ServerPatience);
            if (IsThere())
                yield break;
            var told = UIMessage.Tell(QXLocalization.Get(KSGlobalString.SERVER_MISSING, reason).Trim(), KSGlobalString.RETRY);
            while (told.IsOpen && !IsThere())
                yield return null;
            if (told.IsOpen)
                UIMessage.Instance?.Hide();
            LocalServer.TakeReason(); // of tries before this one
        }

        static bool IsThere() => QXModuleManager.Settings.LoginAddress.Port != 0;
    }

    /// <summary>Tells after a while what is waited for.</summary>
    private static IEnumerator WaitFor(Func<bool> condition, int text, float after)
    {
        var (since, box) = (Clock.Real, 0);
        while (!condition())
        {
            if (Clock.Real - since >= after && UIMessage.Instance is { isShown: false } message)
                box = message.Show(QXLocalization.Get(text), null);
            yield return null;
        }
        if (box != 0)
            UIMessage.Instance?.Hide(box);
    }

    /// <summary>Ends with all bundles current. One that is in use already leads to a restart.</summary>
    private static IEnumerator Download()
    {
        var source = KSAssetBundleSettings.SourceURL;
        var platform = OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "macOS" : "Linux";
        while (source.Length > 0)
        {
            var pull = AssetBundleLoader.PullFromURL($"{source}{platform}/", platform);
            while (pull.keepWaiting)
            {
                UIMessage.Instance?.displayProgressive = pull.progress > 0;
                UIMessage.Instance?.fillAmount = pull.progress;
                yield return null;
            }
            UIMessage.Instance?.displayProgressive = false;
            if (pull.isError)
            {
                yield return Retry(Platform.IsDiskFull ? KSGlobalString.DISK_FULL : KSGlobalString.DOWNLOAD_FAILED);
                continue;
            }
            if (!AssetBundleLoader.TryReload())
                yield return StartAnew();
            yield break;
        }
    }

    private static IEnumerator LoadCards()
    {
        var cards = AssetBundleLoader.LoadAssetAsync("module/contentcollection", "contentcollection", typeof(QXContentCollection));
        yield return cards;
        QXModuleManager.Assets = cards.asset as QXContentCollection;
        if (QXModuleManager.Assets is not null)
            yield break;
        Log.Error("[QXInitial] the cards' presentation is missing");
        AssetBundleLoader.ForgetDownloads();
        yield return Retry(KSGlobalString.START_FAILED);
        yield return StartAnew();
    }

    /// <summary>Never ends: the restart takes this module away.</summary>
    private static IEnumerator StartAnew()
    {
        QXModuleManager.Instance?.Restart();
        while (true)
            yield return null;
    }

    /// <summary>The operators can move the servers to another host.</summary>
    private IEnumerator Configure()
    {
        if (KSAssetBundleSettings.SourceURL is not { Length: > 0 } source)
            yield break;
        ServerConfiguration? found = null;
        var asking = StartTask(Ask());
        yield return WaitFor(() => !asking.IsRunning, KSGlobalString.WAITING, ConfigurationPatience);
        QXModuleManager.Settings.Apply(found!, Platform.Version);

        IEnumerator Ask()
        {
            while (true)
            {
                using var request = new HttpRequest("GET", source + "server_america.json") { TimeLimit = TimeSpan.FromSeconds(ConfigurationPatience) }.Send();
                yield return request;
                if (request is { Error: null, Status: 200 } && (found = ServerConfiguration.Parse(request.Text)) is not null)
                    yield break;
                Log.Warning($"[QXInitial] the server's configuration cannot be read: {request.Error ?? $"status {request.Status}"}");
                yield return new KSWaitForSecondsRealtime(0.5);
            }
        }
    }

    /// <summary>Downloaded records take the place of those that the program came with.</summary>
    private static void LoadRecords()
    {
        if (DownloadedSheet.Load("alldatasheet") is not { } sheet || !CoreObjectProxyManager.Instance.loadBinary(sheet))
            return;
        KSDataCache.Reset();
        ClientBattleContent.Reset();
    }

    private static IEnumerator Timed(string name, IEnumerator step)
    {
        var watch = KSStopWatch.Begin(name);
        yield return step;
        watch.End();
    }

    private static IEnumerator? Retry(int text) =>
        UIMessage.Instance?.WaitClick(QXLocalization.Get(text), QXLocalization.Get(KSGlobalString.RETRY), waitOthers: true);
}
