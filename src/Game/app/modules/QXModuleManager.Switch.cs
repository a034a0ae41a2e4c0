namespace Quorvex.Game;

/// <summary>The way from one module to the next.</summary>
public sealed partial class QXModuleManager
{
    private IEnumerator CoLoadModule(string mod, object? order, bool unloadUnusedAssets)
    {
        isLoading = true;
        Engine.CanDoze = false;
        Clock.Scale = 1; // a replay may have been left standing
        // At least a frame: who waits for the answer that has led here must hear of it before the facade's tasks end.
        if (current is not null)
        {
            do
                yield return null;
            while (!IsCovered);
        }
        yield return DoUnload();
        Prefs.Save();
        if (unloadUnusedAssets && Platform.MemoryMegabytes < SmallMemory)
            Assets.FreeUnused();
        yield return DoLoad(mod, order);
        isLoading = false;
        Engine.CanDoze = true;
        // From here on nothing counts as being loaded. The module and the actions may ask for the next one at once.
        m_LoadState.Reset();
        current?.OnLoaded();
        var actions = m_OnLoadedInvokes;
        m_OnLoadedInvokes = [];
        foreach (var action in actions)
            Guard(action);
    }

    /// <summary>Nobody sees how one module takes the place of another.</summary>
    private bool IsCovered => m_Splash.Live() is { Alpha: 1 } || Loading is not { IsCovering: false };

    private IEnumerator DoUnload()
    {
        Unloading.Raise();
        if (m_Current.Live() is not { } module)
            yield break;
        yield return Run(module.OnUnload(), static _ => { });
        module.Node.Destroy();
        m_Current = null;
        if (m_CurrentScene is { IsUnloaded: false } scene)
            yield return scene.Unload();
        m_CurrentScene = null;
    }

    private IEnumerator DoLoad(string path, object? order)
    {
        var load = ResourceBundle.LoadAsync<QXModule>("mod/" + path);
        yield return load;
        if (load.asset is not QXModule template)
        {
            AssetBundleLoader.ForgetDownloads();
            ShowFailure($"the module {path} is missing or damaged");
            yield break;
        }
        if (m_CurrentScene is null or { IsUnloaded: true })
            Scene.Active = m_CurrentScene = Scene.Create("MOD");
        m_Current = template.Instantiate(ModuleRoot);
        m_Current.Order = order;
        yield return Run(m_Current.OnLoad(), error => ShowFailure($"the module {path} cannot start: {error.Message}"));
    }

    /// <summary>Runs a module's own task to its end. What goes wrong in it does not hold up the change of modules.</summary>
    private static IEnumerator Run(IEnumerator routine, Action<Exception> fail)
    {
        var work = new KSCoroutineState();
        using var end = new AtEnd(work.Reset);
        work.StartCoroutineFull(routine);
        yield return work;
        if (work.Error is { } error)
            fail(error);
    }

    /// <summary>Stops a change of modules wherever it is. The next one unloads what it had made.</summary>
    private void DiscardLoad()
    {
        m_LoadState.Reset();
        m_OnLoadedInvokes.Clear();
    }

    /// <summary>Without a module there is nothing to do but to start anew. Without texts nobody could even be told.</summary>
    private void ShowFailure(string reason)
    {
        Log.Error($"[QXModuleManager] {reason}");
        // Nothing goes on behind the error, or somebody who is not logged in would stand in the lobby.
        DiscardLoad();
        if (UIMessage.Instance is not null && CoreObjectProxyManager.Instance.loaded)
        {
            StartTask(TellAndRestart());
            return;
        }
        Log.Error($"the game's own files are damaged; have them made anew: {Platform.ContentFolder}");
        Environment.ExitCode = 1;
        Engine.Quit();
    }

    private IEnumerator TellAndRestart()
    {
        yield return UIMessage.Fail(QXLocalization.Get(KSGlobalString.ERROR));
        Restart();
    }

    private static void Guard(Action action)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }
}
