using Quorvex.Game;

namespace Quorvex.Benchmarks;

/// <summary>
/// Plays many matches in a row, with all that shows them, and prints the memory after each tenth part. Errors end it.
/// "visits" goes from the lobby into a battle and back instead, and opens and closes a window there; it needs the file in which a
/// server tells its ports.
/// Usage: benchmarks soak [--matches N] [--seed N] [window] [visits --server FILE]
/// </summary>
internal static class MatchSoak
{
    private const int Parts = 10, Openings = 20;

    public static void Run(string[] args)
    {
        var isShown = args.Contains("window");
        Assets.Use(typeof(QXBattle).Assembly);
        var options = new EngineOptions { Platform = new() { Profile = "benchmark" }, Clock = new ManualTime() };
        using var engine = isShown ? Engine.Open(options, new Window("Soak", 720, 1280, isHidden: true)) : Engine.Headless(options);
        Log.Sink = (level, text, stack) =>
        {
            if (level != LogLevel.Log && !text.StartsWith("[StopWatch]", StringComparison.Ordinal)) throw new InvalidOperationException($"{text}\n{stack}");
        };
        var trial = BattleOptions.Read(["--watch", "--matches", "30", "--seed", "1", .. args])!;
        if (args.Contains("visits")) Visit(engine, trial.Matches, args.SkipWhile(word => word != "--server").ElementAtOrDefault(1));
        else Play(engine, trial);
    }

    private static void Play(Engine engine, BattleOptions trial)
    {
        BattleTrial.Start(trial);
        var (last, played) = (QXBattle.Instance, 0);
        while (!engine.IsQuitting)
        {
            engine.Step(.25);
            if (QXBattle.Instance == last) continue;
            last = QXBattle.Instance;
            if (last is null) Report(++played, trial.Matches);
        }
    }

    private static void Visit(Engine engine, int times, string? server)
    {
        QXModuleManager.SkipTutorial();
        Application.Start(server);
        for (var visit = 1; visit <= times; visit++)
        {
            engine.Until(() => QXModuleManager.current is UILobby && QXModuleManager.Loading is { Node.Active: false }, 60);
            UILobby.Instance!.Leisure.Enabled = false; // gifts would come between
            for (var i = 0; i < Openings; i++)
            {
                UILobby.Instance!.ShowExerciseWindow();
                engine.Until(() => UIWindowManager.TopWindow is { isShown: true });
                UIWindowManager.TopWindow!.Close();
                engine.Until(() => UIWindowManager.Count == 0);
            }
            UILobby.Instance!.Simulate((KSGlobalEnum.RACE_TYPE)(visit % 3));
            engine.Until(() => QXBattle.Instance is { Sim.Frame: > 100 }, 60);
            QXBattle.Instance!.Quit();
            engine.Until(() => QXBattle.Instance is null, 60);
            Report(visit, times);
        }
    }

    private static void Report(int done, int all)
    {
        if (done % Math.Max(1, all / Parts) == 0)
            Console.WriteLine($"{done} matches: {GC.GetTotalMemory(true) / 1e6:0.0} MB of objects, {Environment.WorkingSet / 1e6:0} MB in all");
    }
}
