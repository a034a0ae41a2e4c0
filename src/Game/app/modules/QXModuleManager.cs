namespace Quorvex.Game;

/// <summary>
/// The root of the running program. It shows the splash, prepares content and panel, and then runs one module at a time:
/// start-up, lobby or battle.
/// </summary>
public sealed partial class QXModuleManager : Component, ISFXPlayable
{
    public enum Modules { INITIAL, LOBBY, BATTLE }

    /// <summary>Machines with less memory free what nobody uses at every change of module.</summary>
    private const int SmallMemory = 1024;

    private readonly KSCoroutineState m_LoadState = new();
    private UIModulePanel? m_Panel;
    private QXModule? m_Current;
    private Scene? m_CurrentScene;
    private Group? m_Splash;
    private List<Action> m_OnLoadedInvokes = [];
    private bool isRestarting;

    [Only] public static QXModuleManager? Instance { get; private set; }

    /// <summary>The module that runs now, if any.</summary>
    public static QXModule? current => Instance?.m_Current.Live();

    /// <summary>One module is taking the place of another, and nobody sees them.</summary>
    public static bool IsLoading => Instance is { m_LoadState.IsRunning: true };

    /// <summary>Covers the change of modules.</summary>
    public static UILoading? Loading => Instance?.m_Panel.Live()?.Loading;

    /// <summary>What differs from build to build.</summary>
    public static QXSettings Settings { get; } = QXSettings.Read(Assets.Package?.Load<string>("settings") ?? "{}");

    /// <summary>The module goes, if there is one.</summary>
    public Signal Unloading { get; } = new();

    /// <summary>All begins anew: what was read from the data sheet is worth nothing from now on.</summary>
    public Signal Restarting { get; } = new();

    public UiNode? ModuleRoot => m_Panel.Live()?.Root;

    /// <summary>Runs an action as soon as no module is being loaded; at once where that is so.</summary>
    public static void InvokeOnLoaded(Action? action)
    {
        if (action is null)
            return;
        if (Instance is { m_LoadState.IsRunning: true } manager)
            manager.m_OnLoadedInvokes.Add(action);
        else
            action();
    }

    public void PlaySFX(Sound? clip) => KSAudioManager.Instance?.PlaySound(clip);

    /// <param name="order">What the module is opened for.</param>
    public void LoadModule(Modules mod, object? order = null)
    {
        EndExercise();
        LoadModule(mod.ToString(), order);
    }

    /// <summary>Goes to another module, also when one is being loaded now.</summary>
    public void LoadModule(string mod, object? order = null)
    {
        // A restart ends in the first module by itself.
        if (isRestarting)
            return;
        DiscardLoad();
        m_LoadState.StartCoroutineFull(CoLoadModule(mod, order, unloadUnusedAssets: true));
    }

    /// <summary>Starts the whole program anew, without a new process.</summary>
    public void Restart()
    {
        if (isRestarting)
            return;
        isRestarting = true;
        DiscardLoad();
        StartTask(CoRestart());
    }

    /// <summary>Shows who the player is, for asking support.</summary>
    public void PlayerID(string val)
    {
        if (m_Panel.Live() is { PlayerID: { } label })
            label.Text = int.TryParse(val, out var id) ? QXLocalization.Get(KSGlobalString.PLAYER_ID, Math.Abs((long)id)) : "";
    }

    protected override void OnCreate()
    {
        Lookups.GameConfigID = Settings.GameConfigID;
        Lookups.Pref = static key => Prefs.Get(key, 0);
    }

    protected override void OnStart() => StartTask(Begin());

    protected override void OnAppPause(bool isPaused)
    {
        if (isPaused)
            Prefs.Save();
    }

    private bool isLoading { set => m_Panel.Live()?.Loading.Show = value; }

    private IEnumerator Begin()
    {
        ShowSplash();
        yield return null;
        var wait = new KSWaitForSecondsRealtime(KSGlobalDefine.APPLICATION_SPLASHSCREEN_MIN_SECONDS);
        Initialize();
        StartTask(World.Prepare());
        yield return HideSplash(wait);
    }

    private IEnumerator CoRestart()
    {
        ShowSplash();
        yield return null;
        var wait = new KSWaitForSecondsRealtime(KSGlobalDefine.APPLICATION_SPLASHSCREEN_MIN_SECONDS);
        yield return DoUnload();
        Restarting.Raise();
        m_OnLoadedInvokes.Clear();
        UnloadDefault();
        AssetBundleLoader.UnloadAll(unloadAllObjects: true);
        Assets.FreeUnused();
        isRestarting = false;
        Initialize();
        yield return HideSplash(wait);
    }

    private void ShowSplash()
    {
        // New content can have the program start anew before the first splash has gone.
        m_Splash.Live()?.Node.Destroy();
        m_Splash = Assets.Package?.Load<Group>("SplashScreen")?.Instantiate(Node);
    }

    private IEnumerator HideSplash(KSWaitForSecondsRealtime wait)
    {
        var own = m_Splash;
        yield return wait;
        if (own.Live() is not { } splash)
            yield break;
        splash.Blocks = false; // whoever sees the town may tap it
        yield return QXAnimator.TweenAlpha(splash, 0, 0.1);
        splash.Node.Destroy();
    }

    private void Initialize()
    {
        AssetBundleLoader.Initialize();
        InitDefault();
        m_LoadState.StartCoroutineFull(CoLoadModule(nameof(Modules.INITIAL), order: null, unloadUnusedAssets: false));
    }

    private void InitDefault()
    {
        if (KSAudioManager.Instance is { } audio)
        {
            // The keys tell what is off.
            audio.skipPlayBGM = Prefs.Get(KSGlobalDefine.PLAYERPREFS_SKIPBGM) == "True";
            audio.skipPlaySound = Prefs.Get(KSGlobalDefine.PLAYERPREFS_SKIPSOUNDEFFECT) == "True";
        }
        var sheet = Path.Combine(Platform.ContentFolder, ContentFolder.DataSheet);
        if (File.Exists(sheet))
            CoreObjectProxyManager.Instance.loadBinary(File.ReadAllBytes(sheet));
        m_Panel.Live()?.Node.Destroy();
        m_Panel = ResourceBundle.Load<UIModulePanel>("default/ModulePanel")?.Instantiate(Node);
    }

    private void UnloadDefault()
    {
        CoreObjectProxyManager.Instance.unload();
        m_Panel.Live()?.Node.Destroy();
        m_Panel = null;
    }
}
