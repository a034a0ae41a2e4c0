/*
 * Plays the whole program headless, by taps and keys as well as by direct calls to
 * QXModuleManager. The constructor brings each test to the lobby with the tutorial skipped, and
 * the tests go on from there with module loads, restarts and questions. Loads take several frames,
 * so the tests step the engine until IsIn or Scene.Find reports the wanted state.
 */
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>The way through the program, as a player goes it and as he should not.</summary>
public sealed class ModuleTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;
    private readonly Engine engine;

    public ModuleTests()
    {
        Assets.Use(typeof(QXModuleManager).Assembly);
        engine = Engine.Headless(new() { Platform = new() { Data = folder } });
        // Comes before Create, because the stored tutorial state decides which module the start
        // leads to.
        QXModuleManager.SkipTutorial();
        QXModuleManager.Create();
        engine.Until(() => IsIn<UILobby>());
    }

    public void Dispose()
    {
        // The folder goes last, since it is the engine's data folder until the engine is disposed.
        AssetBundleLoader.UnloadAll(unloadAllObjects: true);
        engine.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_newcomer_gets_from_the_splash_into_a_battle_of_his_choice()
    {
        Assert.NotNull(Scene.Find("SplashScreen"));
        // The splash is still up when the lobby has loaded, so the taps wait until it is gone.
        engine.Until(() => Scene.Find("SplashScreen") is null);
        engine.Tap("Practice");
        engine.Until(() => Scene.Find("EXERCISE_WINDOW") is not null);
        engine.Step(1);
        engine.Tap("Opponent/DEVIL");
        engine.Tap("Start");
        engine.Until(() => IsIn<QXBattle>());
        var players = QXBattle.Data.Players;
        Assert.Equal(KSGlobalEnum.RACE_TYPE.DEVIL, players[1].Race);
        Assert.Equal(8, players[0].DeckCards.Count);

        engine.Step(1);
        // Back in a battle opens a question, and Yes leads to the lobby.
        engine.Key(Key.Back);
        engine.Step(1);
        engine.Tap("row/Yes");
        engine.Until(() => IsIn<UILobby>());
        engine.Step(1);
        engine.Tap("Practice");
        engine.Until(() => Scene.Find("EXERCISE_WINDOW") is not null);
        // The opponent picked the first time must still be chosen when the window is opened again.
        Assert.True(Scene.Find("Opponent/DEVIL")!.Get<Toggle>()!.IsOn);
    }

    [Fact]
    public void Escape_asks_before_it_quits()
    {
        engine.Until(() => Scene.Find("SplashScreen") is null);
        engine.Key(Key.Back);
        Assert.True(UIMessage.Instance!.isShown);
        // The second Back closes the question without quitting; it takes a new question and Yes to
        // quit.
        engine.Key(Key.Back);
        engine.Step(1);
        Assert.False(UIMessage.Instance.isShown);
        Assert.False(engine.IsQuitting);

        engine.Key(Key.Back);
        engine.Step(1);
        engine.Tap("row/Yes");
        engine.Step();
        Assert.True(engine.IsQuitting);
    }

    [Fact]
    public void The_last_wish_for_a_module_counts()
    {
        Clock.Scale = 0; // as a replay leaves it that stands still
        // The battle gets one frame to begin loading before two more requests arrive. One child
        // under ModuleRoot and no QXBattle.Instance show that the overtaken loads left nothing
        // behind.
        Manager.LoadModule(QXModuleManager.Modules.BATTLE);
        engine.Step();
        Manager.LoadModule(QXModuleManager.Modules.INITIAL);
        Manager.LoadModule(QXModuleManager.Modules.LOBBY);
        engine.Until(() => IsIn<UILobby>());
        engine.Step(1);
        Assert.Single(Manager.ModuleRoot!.Children);
        Assert.Null(QXBattle.Instance);
    }

    [Fact]
    public void Actions_wait_for_the_load_even_if_one_of_them_starts_the_next()
    {
        var done = new List<string>();
        // With no load under way the action runs inside the call itself.
        QXModuleManager.InvokeOnLoaded(() => done.Add("now"));
        Assert.Equal(["now"], done);

        Manager.LoadModule(QXModuleManager.Modules.LOBBY);
        QXModuleManager.InvokeOnLoaded(() => done.Add("dropped with the load it waited for"));
        // A new load drops the actions that waited for the one before, so the first entry never
        // gets into the list.
        Manager.LoadModule(QXModuleManager.Modules.LOBBY);
        // One action starts another load and the next one throws, yet the third must still run.
        QXModuleManager.InvokeOnLoaded(() => Manager.LoadModule(QXModuleManager.Modules.LOBBY));
        QXModuleManager.InvokeOnLoaded(() => throw new InvalidOperationException("wanted"));
        QXModuleManager.InvokeOnLoaded(() => done.Add("third"));
        engine.Until(() => done.Count > 1);
        Assert.Equal(["now", "third"], done);
        engine.Until(() => IsIn<UILobby>());
    }

    [Fact]
    public void Two_restarts_are_one()
    {
        Manager.Restart();
        engine.Step();
        Manager.Restart();
        // A module asked for during a restart does not count: the game ends in the lobby, with a
        // single panel and a single module.
        Manager.LoadModule(QXModuleManager.Modules.BATTLE);
        Assert.NotNull(Scene.Find("SplashScreen"));
        engine.Until(() => IsIn<UILobby>());
        engine.Until(() => Scene.Find("SplashScreen") is null);
        Assert.Single(Manager.Node.GetAllBelow<UIModulePanel>());
        Assert.Single(Manager.ModuleRoot!.Children);
    }

    [Fact]
    public void A_missing_module_is_told_and_the_way_back_leads_through_a_restart()
    {
        engine.Until(() => Scene.Find("SplashScreen") is null);
        Manager.LoadModule("NOWHERE");
        engine.Until(() => UIMessage.Instance is { isShown: true });
        engine.Step(1);
        engine.Tap("row/Yes");
        engine.Until(() => IsIn<UILobby>());
    }

    private static QXModuleManager Manager => QXModuleManager.Instance!;

    /// <summary>
    /// The type alone is not enough, as the loading screen must also have been put away before a
    /// test may go on.
    /// </summary>
    private static bool IsIn<T>() where T : QXModule => QXModuleManager.current is T && QXModuleManager.Loading is { Node.Active: false };
}
