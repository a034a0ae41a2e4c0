using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>The whole game in an engine without a window, standing in the lobby though no server answers.</summary>
public sealed class LonelyGame : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;

    public LonelyGame()
    {
        Assets.Use(typeof(QXModuleManager).Assembly);
        Engine = Engine.Headless(new() { Platform = new() { Data = folder } });
        try
        {
            EnterLobby();
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public Engine Engine { get; }

    public void Dispose()
    {
        AssetBundleLoader.UnloadAll(unloadAllObjects: true);
        Engine.Dispose();
        // Something may still be written there in the background.
        SpinWait.SpinUntil(TryDelete, TimeSpan.FromSeconds(10));
    }

    private bool TryDelete()
    {
        try
        {
            Directory.Delete(folder, recursive: true);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }

    private void EnterLobby()
    {
        QXModuleManager.Assets = null;
        QXModuleManager.Settings.LoginAddress = new("127.0.0.1", 1) { Status = ConnectionStatus.LOGIN };
        QXModuleManager.SkipTutorial();
        // The services that tell it are asked once in a process.
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_COUNTRY_CODE, "ZZ");
        Application.Start();
        Engine.Until(() => QXModuleManager.Assets is not null);
        QXModuleManager.Instance!.LoadModule(QXModuleManager.Modules.LOBBY);
        Engine.Until(() => QXModuleManager.current is UILobby && Scene.Find("SplashScreen") is null);
    }
}
