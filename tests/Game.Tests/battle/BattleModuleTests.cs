using Quorvex;
using Quorvex.Battle;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>Whole matches in the module, with all that shows them, but without a window.</summary>
public sealed class BattleModuleTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;
    private readonly Action<LogLevel, string, string> before = Log.Sink;
    private readonly List<string> complaints = [];
    private readonly Engine engine;

    public BattleModuleTests()
    {
        Assets.Use(typeof(QXBattle).Assembly);
        engine = Engine.Headless(new() { Platform = new() { Data = folder } });
        Log.Sink = (level, text, stack) =>
        {
            if (level != LogLevel.Log) complaints.Add($"{text} {stack}");
        };
    }

    public void Dispose()
    {
        Log.Sink = before;
        engine.Dispose();
        ClientBattleContent.Reset();
        CoreObjectProxyManager.Instance.unload();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Whoever_looks_changes_nothing_and_leaves_nothing()
    {
        var (hashes, record) = (Path.Combine(folder, "hashes"), Path.Combine(folder, "match"));
        BattleTrial.Start(BattleOptions.Read(["--watch", "--seed", "7", "--matches", "3", "--hashes", hashes, "--save", record])!);
        var (lastBattle, leftOver) = (QXBattle.Instance, new List<int>());
        while (!engine.IsQuitting)
        {
            engine.Step(.25);
            if (QXBattle.Instance == lastBattle) continue;
            lastBattle = QXBattle.Instance;
            if (lastBattle is null) leftOver.Add(Scene.Active!.Roots.Sum(root => root.Walk().Count()));
        }
        Assert.Empty(complaints);
        Assert.Equal(leftOver[0], leftOver[^1]);

        var match = GameRecord.Read(File.ReadAllBytes(record));
        var data = new QXBattleData();
        data.Reset(ClientBattleContent.Current, match, default);
        var sim = new BattleSim(ClientBattleContent.Current, data, BattleLog.None) { Strict = true };
        var alone = new TurnHashes(sim);
        sim.View = alone;
        sim.PlaceCores();
        sim.Begin();
        foreach (var turn in match.Turns)
        {
            sim.RunTurn(turn);
            for (var frame = 0; frame < KSGlobalDefine.GAME_TURN_FRAMES && sim.State != State.FINISH; frame++)
                sim.Step();
        }
        Assert.Equal(State.FINISH, sim.State);
        alone.Save(record);
        Assert.Equal(File.ReadAllLines(hashes), File.ReadAllLines(record));
    }

    [Fact]
    public void Each_ember_of_a_rain_is_seen_where_it_bursts()
    {
        BattleTrial.Start(BattleOptions.Read(["--watch", "--seed", "3", "--decks", "208:208"])!);
        engine.Until(() => QXBattle.Instance is { Hud.IsActive: true });
        var bursts = new Bursts();
        QXBattle.Instance!.Views.Add(bursts);
        while (bursts.Misses.Count < 3 && QXBattle.Instance is { Sim.State: not State.FINISH })
            engine.Step(1 / 32.0);
        Assert.Equal(3, bursts.Misses.Count);
        Assert.All(bursts.Misses, static miss => Assert.InRange(miss, 0, 3)); // it flies on while the picture is drawn
    }

    [Fact]
    public void What_a_battle_reports_lies_under_its_number_with_who_reported_it()
    {
        var log = new QXBattleLogger(new() { PlayMode = QXBattleData.Mode.Replay, MatchID = -123 });
        log.Write("odd");
        log.Close();
        var lines = File.ReadAllLines(Path.Combine(Platform.DataFolder, "Log", "Replay@123.log"));
        Assert.Equal("odd", lines[0]);
        Assert.Contains(nameof(What_a_battle_reports_lies_under_its_number_with_who_reported_it), lines[1]);
    }

    /// <summary>How far from its end each projectile of a spell is seen when it arrives.</summary>
    private sealed class Bursts : IBattleView
    {
        public List<float> Misses { get; } = [];

        public void ProjectileArrived(KSProjectile p)
        {
            if (p is { StartAI: null, Tag: ProjectileView view }) Misses.Add(System.Numerics.Vector3.Distance(view.m_ProjectileModelCurPos, view.TargetPosition));
        }
    }
}
