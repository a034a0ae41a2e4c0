using System.Diagnostics;
using Quorvex.Battle;

namespace Server.Tests;

/// <summary>The real client facade on a device of its own, in an engine without a window.</summary>
public sealed class Client : IDisposable
{
    /// <summary>Only a test that fails takes so long. Busy machines are slow.</summary>
    internal static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    /// <summary>So much longer than a player's game waits for the server.</summary>
    private const int Leniency = 4;

    private readonly RunningServer server;
    private readonly string device;
    private readonly ServerTime time;
    private readonly Engine engine;
    private readonly OpenQuestions questions = new();
    private readonly WebTrips web = new();

    /// <param name="device">A known name is the same device again, with all that it has stored.</param>
    public Client(RunningServer server, string? device = null)
    {
        LobbyPort = server.LobbyPort;
        this.server = server;
        this.device = device ?? Guid.NewGuid().ToString("N");
        Assets.Use(typeof(QXModule).Assembly);
        engine = Engine.Headless(new()
        {
            Platform = new() { Data = server.Folder, Profile = this.device },
            Clock = time = new ServerTime(),
        });
        Lookups.Clock = server.Time;
        CoreObjectProxyManager.Instance.loadBinary(File.ReadAllBytes(ContentFolder.PathOf(ContentFolder.DataSheet)));
        QXClient.Forget();
        HttpRequest.Use(web);
        CNetworkManager.Instance.Net.Trace += (number, _) => questions.Hear(number);
    }

    public string Device => device;
    public Engine Engine => engine;

    /// <summary>The server still works on what it was asked.</summary>
    public bool IsAsking => web.Any || (questions.Any && CNetworkManager.isConnected);

    /// <summary>A test can lead the client through a <see cref="Wire"/>.</summary>
    public int LobbyPort { get; set; }

    /// <summary>What the client believes its player has.</summary>
    public AutoGen.Account Account => QXClient.Account ?? throw new InvalidOperationException("nobody has logged in");

    /// <summary>A new player in the lobby.</summary>
    public static Client InLobby(RunningServer server, string? device = null)
    {
        var client = new Client(server, device);
        try
        {
            client.LogIn();
            return client;
        }
        catch
        {
            client.Dispose();
            throw;
        }
    }

    /// <summary>All that the client does between its start and the lobby.</summary>
    public void LogIn()
    {
        Succeed(QXClient.Reconnect(Host, server.LoginPort, ConnectionStatus.LOGIN));
        if (Prefs.Get(KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE).Length == 0) Succeed(QXClient.GetRCode());
        server.Secrets.Add(Prefs.Get(KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE));
        Succeed(QXClient.MemberLogin());
        EnterLobby();
        Succeed(QXClient.GetPlayerInfo());
    }

    /// <summary>What the lobby does after its connection was lost.</summary>
    /// <param name="lost">The request whose answer did not come.</param>
    public void LogInAgain(int lost = 0)
    {
        // The last answer may still be on its way.
        if (CNetworkManager.isConnected) QXClient.Disconnect();
        Succeed(QXClient.Reconnect(Host, LobbyPort, ConnectionStatus.LOBBY));
        Succeed(QXClient.MemberLogin());
        Succeed(QXClient.Login(lost));
    }

    /// <summary>Changes what the server has stored of the player, who then logs in again.</summary>
    public void Rewrite(Action<AutoGen.Account> change)
    {
        var account = Account;
        change(account);
        server.Kill(file =>
        {
            using var storage = new Quorvex.Server.Storage(file);
            storage.Put(account.ID.ID, account.ID, storage.Pack(account));
        });
        LogInAgain();
        Succeed(QXClient.GetPlayerInfo());
    }

    /// <summary>All that the client knows of its player.</summary>
    public string Dump()
    {
        CoreID[]?[] lists = [Account.CardBackpack, Account.ItemBackpack, Account.DeckList, Account.ChestList];
        return string.Join('\n', lists.SelectMany(list => list ?? []).Prepend(Account.ID).Select(id => CoreObjectProxyManager.Instance.getCoreObject(id)));
    }

    /// <summary>Lets time limits pass.</summary>
    public void Skip(double seconds) => time.Skipped += seconds;

    /// <summary>A busy machine takes no longer for it than a quick hand.</summary>
    public void AtOnce(Action action) => time.Hold(action);

    /// <summary>Runs frames until the request has ended.</summary>
    public ErrorCode Wait(NetAsyncOperation request)
    {
        while (request.keepWaiting)
            Step();
        return request.error;
    }

    public void Succeed(NetAsyncOperation request) => Assert.Equal(ErrorCode.SUCCEED, Wait(request));

    /// <summary>Runs frames until something has come true.</summary>
    public void Until(Func<bool> condition) => Until(() => condition() ? null : "nothing came of it");

    /// <summary>Runs frames until nothing is in the way any more; if something stays there, the test fails with its name.</summary>
    public void Until(Func<string?> hindrance)
    {
        for (var watch = Stopwatch.StartNew(); hindrance() is { } left; Step())
            if (watch.Elapsed > Patience) Assert.Fail($"{left}; {Shown}");
    }

    /// <summary>The same ten times faster, for what the game takes its time to show. No answer of the server seems late by that.</summary>
    /// <param name="leap">How much longer a frame lasts that took so many seconds.</param>
    public void Hurry(Func<bool> condition, Func<double, double>? leap = null)
    {
        var watch = Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(watch.Elapsed < Patience, $"nothing came of it; {Shown}");
            var before = watch.Elapsed;
            // Whoever has a leap of his own measures how long things take.
            if (leap is null) Step();
            else StepAtOnce();
            var seconds = (watch.Elapsed - before).TotalSeconds;
            Skip(leap?.Invoke(seconds) ?? (IsServersTurn ? 0 : seconds * 9));
        }
    }

    public void Dispose()
    {
        QXClient.Forget();
        CoreObjectProxyManager.Instance.unload();
        engine.Dispose();
        Lookups.Clock = TimeProvider.System;
    }

    private const string Host = "127.0.0.1";

    /// <summary>What a player would read now.</summary>
    private static string Shown =>
        $"{QXModuleManager.current?.GetType().Name}, {UIWindowManager.TopWindow?.GetType().Name}, {(UIMessage.Instance is { isShown: true } box ? box.Node.GetBelow<Label>()?.Text : "")}";

    private void EnterLobby()
    {
        Succeed(QXClient.Reconnect(Host, LobbyPort, ConnectionStatus.LOBBY));
        Succeed(QXClient.Login());
    }

    /// <summary>Nothing but the server's answer is missing.</summary>
    private bool IsServersTurn => IsAsking || QXBattle.Instance is { Sim.State: State.FINISH, Turns.SyncActions: true };

    /// <summary>A frame, and a moment for the server. On a busy machine that needs longer than players wait, so meanwhile time goes slowly.</summary>
    private void Step()
    {
        if (!IsServersTurn)
        {
            StepAtOnce();
            return;
        }
        var start = Stopwatch.GetTimestamp();
        time.Hold(StepAtOnce);
        Skip(Stopwatch.GetElapsedTime(start).TotalSeconds / Leniency);
    }

    private void StepAtOnce()
    {
        engine.Step();
        Thread.Yield();
    }
}
