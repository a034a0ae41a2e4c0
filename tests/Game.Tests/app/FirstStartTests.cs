/*
 * Starts the game headless on an empty data folder, with a given tutorial record in Prefs, and
 * checks which module and step it reaches.
 */
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>Where the game begins, by what this device knows of the tutorial.</summary>
public sealed class FirstStartTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;
    private readonly Engine engine;

    public FirstStartTests()
    {
        Assets.Use(typeof(QXModuleManager).Assembly);
        engine = Engine.Headless(new() { Platform = new() { Data = folder } });
    }

    public void Dispose()
    {
        AssetBundleLoader.UnloadAll(unloadAllObjects: true);
        engine.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// A record counts only if its module and step exist: step 77 falls back to step 0, and the
    /// unknown ATTIC or broken JSON to the start of the tutorial.
    /// </summary>
    [Theory]
    [InlineData("", "TUTORIAL_BATTLE 0")]
    [InlineData("""{"ModuleName":"TUTORIAL_BATTLE","Step":1,"Finished":false}""", "TUTORIAL_BATTLE 1")]
    [InlineData("""{"ModuleName":"LOBBY","Step":0,"Finished":true}""", "LOBBY 0")]
    [InlineData("""{"ModuleName":"TUTORIAL_BATTLE","Step":77,"Finished":false}""", "TUTORIAL_BATTLE 0")]
    [InlineData("""{"ModuleName":"ATTIC","Step":0,"Finished":false}""", "TUTORIAL_BATTLE 0")]
    [InlineData("{\"Module", "TUTORIAL_BATTLE 0")]
    public void The_game_begins_where_the_player_left_the_tutorial_or_anew(string stored, string expected)
    {
        // The empty case writes no entry at all, as on a new device.
        if (stored.Length > 0) Prefs.Set(KSGlobalDefine.PLAYERPREFS_TRAINING, stored);
        QXModuleManager.Create();
        // Null and QXInitial are passed on the way, so neither counts as the place where the game
        // begins.
        engine.Until(() => QXModuleManager.current is not (null or QXInitial));
        Assert.Equal(expected, $"{QXModuleManager.current!.Node.Name} {QXModuleManager.Training!.Step}");
    }
}
