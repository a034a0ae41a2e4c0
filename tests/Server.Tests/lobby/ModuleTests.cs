using Quorvex.Battle;

namespace Server.Tests;

/// <summary>The way through the program, as a player goes it and as he should not.</summary>
public sealed class ModuleTests(RunningServer server) : IDisposable
{
    private readonly Gamer gamer = new(server);

    public void Dispose() => gamer.Dispose();

    [Fact]
    public void A_newcomer_gets_from_the_splash_into_a_battle_of_his_choice()
    {
        gamer.Tap("Practice");
        gamer.Tap("Opponent/DEVIL");
        gamer.Tap("Start");
        gamer.Client.Until(() => IsIn<QXBattle>());
        var players = QXBattleData.Instance.Players;
        Assert.Equal(KSGlobalEnum.RACE_TYPE.DEVIL, players[1].Race);
        Assert.Equal(8, players[0].DeckCards.Count);

        gamer.Rest();
        engine.Key(Key.Back);
        gamer.Rest();
        gamer.Tap("row/Yes");
        gamer.EnterLobby();
        gamer.Rest();
        gamer.Tap("Practice");
        gamer.Client.Until(() => Scene.Find("EXERCISE_WINDOW") is { IsActive: true });
        Assert.True(Scene.Find("Opponent/DEVIL")!.Get<Toggle>()!.IsOn);
    }

    [Fact]
    public void Escape_asks_before_it_quits()
    {
        engine.Key(Key.Back);
        Assert.True(UIMessage.Instance!.isShown);
        engine.Key(Key.Back);
        gamer.Rest();
        Assert.False(UIMessage.Instance.isShown);
        Assert.False(engine.IsQuitting);

        engine.Key(Key.Back);
        gamer.Rest();
        gamer.Tap("row/Yes");
        engine.Step();
        Assert.True(engine.IsQuitting);
    }

    [Fact]
    public void While_there_is_no_server_the_player_can_leave_or_wait()
    {
        QXModuleManager.Settings.LoginAddress = new("127.0.0.1", 0);
        Manager.LoadModule(QXModuleManager.Modules.INITIAL);
        gamer.Client.Until(() => IsTold(KSGlobalString.WAITING));
        engine.Key(Key.Back);
        Assert.True(IsTold(KSGlobalString.QUITAPP));
        engine.Key(Key.Back);
        gamer.Client.Until(() => IsTold(KSGlobalString.WAITING));
        Assert.False(engine.IsQuitting);

        QXModuleManager.Settings.LoginAddress = new("127.0.0.1", server.LoginPort) { Status = ConnectionStatus.LOGIN };
        gamer.EnterLobby();
    }

    [Fact]
    public void A_failed_start_is_tried_again_only_after_the_answer_whether_to_quit()
    {
        (Services.Games, Services.SignsInFast) = (new BrokenPlatform(), false);
        Manager.LoadModule(QXModuleManager.Modules.INITIAL);
        gamer.Client.Until(() => IsTold(KSGlobalString.ERROR));
        Services.Games = null;
        // Nothing goes on behind the error, however long he reads it.
        for (var seconds = 0; seconds < 5; seconds++)
        {
            gamer.Client.Until(() => !gamer.Client.IsAsking);
            gamer.Rest();
        }
        Assert.IsType<QXInitial>(QXModuleManager.current);
        engine.Key(Key.Back);
        gamer.Rest();
        Assert.True(IsTold(KSGlobalString.QUITAPP));
        engine.Key(Key.Back);
        gamer.EnterLobby();
    }

    [Fact]
    public void The_last_wish_for_a_module_counts()
    {
        Clock.Scale = 0; // as a replay leaves it that stands still
        Manager.LoadModule(QXModuleManager.Modules.BATTLE);
        engine.Step();
        Manager.LoadModule(QXModuleManager.Modules.INITIAL);
        Manager.LoadModule(QXModuleManager.Modules.LOBBY);
        gamer.Client.Until(() => IsIn<UILobby>());
        gamer.Rest();
        Assert.Single(Manager.ModuleRoot!.Children);
        Assert.Null(QXBattle.Instance);
    }

    [Fact]
    public void Actions_wait_for_the_load_even_if_one_of_them_starts_the_next()
    {
        var done = new List<string>();
        QXModuleManager.InvokeOnLoaded(() => done.Add("now"));
        Assert.Equal(["now"], done);

        Manager.LoadModule(QXModuleManager.Modules.LOBBY);
        QXModuleManager.InvokeOnLoaded(() => done.Add("dropped with the load it waited for"));
        Manager.LoadModule(QXModuleManager.Modules.LOBBY);
        QXModuleManager.InvokeOnLoaded(() => Manager.LoadModule(QXModuleManager.Modules.LOBBY));
        QXModuleManager.InvokeOnLoaded(() => throw new InvalidOperationException("wanted"));
        QXModuleManager.InvokeOnLoaded(() => done.Add("third"));
        gamer.Client.Until(() => done.Count > 1);
        Assert.Equal(["now", "third"], done);
        gamer.Client.Until(() => IsIn<UILobby>());
    }

    [Fact]
    public void Two_restarts_are_one()
    {
        Manager.Restart();
        engine.Step();
        Manager.Restart();
        Manager.LoadModule(QXModuleManager.Modules.BATTLE);
        Assert.NotNull(Scene.Find("SplashScreen"));
        // One that comes under the splash, as new content brings it, is another.
        gamer.Client.Until(static () => QXModuleManager.current is QXInitial);
        Manager.Restart();
        gamer.Client.Until(() => IsIn<UILobby>());
        gamer.Client.Until(() => Scene.Find("SplashScreen") is null);
        Assert.Single(Manager.Node.GetAllBelow<UIModulePanel>());
        Assert.Single(Manager.ModuleRoot!.Children);
    }

    [Fact]
    public void A_missing_module_is_told_and_the_way_back_leads_through_a_restart()
    {
        Manager.LoadModule("NOWHERE");
        gamer.Client.Until(() => UIMessage.Instance is { isShown: true });
        gamer.Rest();
        gamer.Tap("row/Yes");
        gamer.Client.Until(() => IsIn<UILobby>());
    }

    private Engine engine => gamer.Client.Engine;

    private static QXModuleManager Manager => QXModuleManager.Instance!;

    private static bool IsTold(int text) => UIMessage.Instance is { isShown: true } box && box.Node.GetBelow<Label>()!.Text == QXLocalization.Get(text);

    private static bool IsIn<T>() where T : QXModule => QXModuleManager.current is T && QXModuleManager.Loading is { Node.Active: false };

    private sealed class BrokenPlatform : IGamesService
    {
        public bool IsSignedIn => throw new InvalidOperationException("wanted");
        public string ID => "";
        public string Name => "";

        public void SignIn(Action<bool> done) { }
        public void SignOut() { }
    }
}
