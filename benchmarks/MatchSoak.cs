using Quorvex.Game;

namespace Quorvex.Benchmarks;

/// <summary>
/// Plays many matches in a row, with all that shows them, and prints the memory after each tenth part. Errors end it.
/// Usage: benchmarks soak [--matches N] [--seed N] [window]
/// </summary>
internal static class MatchSoak
{
    private const int Parts = 10;

    public static void Run(string[] args)
    {
        var isShown = args.Contains("window");
        Assets.Use(typeof(QXBattle).Assembly);
        var options = new EngineOptions { Platform = new() { Profile = "benchmark" } };
        using var engine = isShown ? Engine.Open(options, new Window("Soak", 720, 1280, isHidden: true)) : Engine.Headless(options);
        Log.Sink = (level, text, stack) =>
        {
            if (level != LogLevel.Log) throw new InvalidOperationException($"{text}\n{stack}");
        };
        var trial = BattleOptions.Read(["--watch", "--matches", "30", "--seed", "1", "--speed", isShown ? "20" : "1", .. args])!;
        BattleTrial.Start(trial);
        var (last, played) = (QXBattle.Instance, 0);
        while (!engine.IsQuitting)
        {
            engine.Step(.25);
            if (QXBattle.Instance == last) continue;
            last = QXBattle.Instance;
            if (last is null && ++played % Math.Max(1, trial.Matches / Parts) == 0)
                Console.WriteLine($"{played} matches: {GC.GetTotalMemory(true) / 1e6:0.0} MB of objects, {Environment.WorkingSet / 1e6:0} MB in all");
        }
    }
}
