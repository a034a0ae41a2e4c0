using System.Diagnostics;
using Quorvex.Battle;
using Quorvex.Game;
using SkiaSharp;

namespace Quorvex.Benchmarks;

/// <summary>
/// Plays a match of two computers in a window of the game's size, prints what its frames cost, and saves pictures.
/// Usage: benchmarks match [--seed N] [--decks A:B] [--speed X] [--at SECONDS,...] [--size 720x1280] [--busy] [--result won|lost] [--cues] [--check]
/// On a busy machine, "--busy" with LP_NUM_THREADS=0 measures what one processor does. "--cues" puts the effects of all skills
/// and buffs on a sheet, and ends when that is done. "--result" has one side do nothing, and tells what the end costs, too.
/// "--check" looks twice a second whether a frame drawn in parts is the whole.
/// </summary>
internal static class MatchFrames
{
    private const string Output = "artifacts/pictures";
    private const double Hitch = 50, FallTime = 4, ResultTime = 8;

    public static void Run(string[] args)
    {
        Directory.CreateDirectory(Output);
        var at = Array.IndexOf(args, "--at") is >= 0 and var found ? args[found + 1] : "0,20,60,100,140,180,220";
        var pictures = new Queue<double>(at.Split(',').Select(double.Parse));
        Assets.Use(typeof(QXBattle).Assembly);
        var size = Array.IndexOf(args, "--size") is >= 0 and var wished ? args[wished + 1] : "720x1280";
        int[] sides = [.. size.Split('x').Select(int.Parse)];
        var window = new Window("Match", sides[0], sides[1], isHidden: true); // the engine closes it
        using var engine = Engine.Open(new EngineOptions { Platform = new() { Profile = "benchmark" } }, window);
        var (isWon, isLost) = (args.Contains("won"), args.Contains("lost"));
        BattleTrial.Start(BattleOptions.Read([isWon || isLost ? "--play" : "--watch", .. args])!);

        Func<double> clock = args.Contains("--busy") ? ProcessorTime : static () => Stopwatch.GetTimestamp() * 1000d / Stopwatch.Frequency;
        List<double> times = [], fall = [], result = [];
        var (decided, isSwapped) = (double.MaxValue, false);
        var (made, collected) = (0, 0);
        var (mostUnits, opening) = (0, 0);
        var (loading, longestLoading, isLoaded) = (0d, 0d, false);
        using var cues = args.Contains("--cues") ? new CueCamera(window, Output) : null;
        while (!engine.IsQuitting && cues is not { IsDone: true })
        {
            var start = clock();
            engine.Step();
            var time = clock() - start;
            if (!isLoaded)
            {
                (loading, longestLoading) = (loading + time, Math.Max(longestLoading, time));
                isLoaded = BattleSceneView.Instance is { battleCamera.Enabled: true };
                if (isLoaded) Console.WriteLine($"loaded in {loading:0} ms, the longest frame took {longestLoading:0}");
                continue;
            }
            if (QXBattle.Instance is not { Sim: { State: not State.WAIT_START } sim })
            {
                if (BattleSceneView.Instance is not null && opening++ % 30 == 0) window.Draw($"{Output}/match-opening-{opening / 30}.png");
                continue;
            }
            if (isWon && !isSwapped) SwapComputer(QXBattle.Instance);
            isSwapped = true;
            if ((isWon || isLost) && sim.State == State.FINISH)
            {
                decided = Math.Min(decided, Clock.Real);
                (Clock.Real < decided + FallTime ? fall : result).Add(time);
                Thread.Sleep(TimeSpan.FromMilliseconds(Math.Max(0, 1000 / 60d - time))); // between frames as a player sees them, something has moved
                if (Clock.Real < decided + FallTime + ResultTime) continue;
                window.Draw($"{Output}/match-{(isWon ? "won" : "lost")}.png");
                break;
            }
            var seconds = sim.AccTime.ToFloat();
            cues?.Look(seconds);
            mostUnits = Math.Max(mostUnits, sim.Units.AliveAIs.Count);
            times.Add(time);
            var (sprites, collections) = (WorldRenderer.Current?.Field?.Sprites?.Count ?? 0, GC.CollectionCount(0));
            if (time > Hitch)
                Console.WriteLine($"  {seconds:0.0} s: {time:0} ms with {sim.Units.AliveAIs.Count} units, {sprites - made} new pictures, {collections - collected} collections");
            (made, collected) = (sprites, collections);
            if (args.Contains("--check") && times.Count % 30 == 0) Check(window, seconds);
            if (pictures.Count == 0 || seconds < pictures.Peek()) continue;
            window.Draw($"{Output}/match-{pictures.Dequeue():000}.png");
        }
        Console.WriteLine($"{times.Count} frames, up to {mostUnits} units: {Summary(times)}");
        if (result.Count > 0) Console.WriteLine($"decided: {Summary(fall)}\nthe result: {Summary(result)}");
    }

    private static void Check(Window window, float seconds)
    {
        for (var frame = 0; frame <= Label.CountingFrames; frame++)
            window.Draw(); // numbers that rest get pictures of their own
        var sprites = WorldRenderer.Current!.Field!.Sprites;
        for (int count = -1, now; (now = sprites?.Count ?? 0) != count; count = now)
            window.Draw(); // figures get their pictures a few at a time
        using SKBitmap parts = window.Picture().Pixels!, whole = DrawWhole(window);
        var wrong = parts.Pixels.Zip(whole.Pixels).Where(static pair => pair.First != pair.Second)
            .Select(static pair => Math.Max(Math.Abs(pair.First.Red - pair.Second.Red), Math.Max(Math.Abs(pair.First.Green - pair.Second.Green), Math.Abs(pair.First.Blue - pair.Second.Blue)))).ToList();
        Console.WriteLine($"  {seconds:0.0} s: {(wrong.Count == 0 ? "equal" : $"{wrong.Count} pixels differ, by up to {wrong.Max()}")}");
    }

    private static SKBitmap DrawWhole(Window window)
    {
        Window.DrawsParts = false;
        var picture = window.Picture().Pixels!;
        Window.DrawsParts = true;
        return picture;
    }

    private static string Summary(List<double> times)
    {
        times.Sort();
        return $"median {times[times.Count / 2]:0.0} ms, 99 % below {times[times.Count * 99 / 100]:0.0} ms, longest {times[^1]:0} ms";
    }

    /// <summary>It plays the own seat in place of the other.</summary>
    private static void SwapComputer(QXBattle battle)
    {
        var own = QXBattleData.Instance.MainID;
        battle.Clock.Computers.Clear();
        battle.Clock.Computers.Add(new(battle.Clock.Controls, own.Index, own.Opponent.Index, new(40, 100), 1));
    }

    /// <summary>Milliseconds that this thread has really run.</summary>
    internal static double ProcessorTime() => long.Parse(File.ReadAllText("/proc/thread-self/schedstat").Split(' ')[0]) / 1e6;
}
