using System.Diagnostics;
using Quorvex.Game;
using Raylib_cs;

namespace Quorvex.Benchmarks;

/// <summary>
/// Shows a full page of the lobby in a window of the game's size, prints what a frame costs, and saves a picture.
/// Usage: benchmarks screen [picture]
/// </summary>
internal static class ScreenFrames
{
    private const int Frames = 300;

    public static void Run(string[] args)
    {
        var picture = args.ElementAtOrDefault(0) ?? "artifacts/pictures/home.png";
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(picture))!);
        Assets.Use(typeof(Gallery).Assembly);
        var options = new EngineOptions { Title = "Screen", Platform = new() { Profile = "benchmark" } };
        using (var engine = Engine.Open(options))
        {
            Gallery.Show();
            engine.Step();
            Console.WriteLine($"first picture {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds:F0} ms after the start");
            UIWindowManager.LoadWindow<UIGenericWindow>("GALLERY_HOME")!.Show();
            Raylib.SetTargetFPS(0);
            Measure("a frame of a page at rest", () => engine.Step());
            Window.LeavesOutStill = false;
            Measure("a frame that is drawn", () => engine.Step());
            engine.Picture(picture);
        }

        // The same without a window is what the engine itself does.
        using (var engine = Engine.Headless(options))
        {
            Gallery.Show();
            UIWindowManager.LoadWindow<UIGenericWindow>("GALLERY_HOME")!.Show();
            var view = new CanvasView(new RasterCache((_, _, _) => { }));
            Measure("the engine's part", () =>
            {
                engine.Step();
                view.Collect();
            });
        }
    }

    private static void Measure(string what, Action step)
    {
        for (var i = 0; i < 120; i++)
            step();
        var times = new double[Frames];
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            step();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        Array.Sort(times);
        Console.WriteLine($"{what}: {times[Frames / 2]:F2} ms (at best {times[0]:F2}, one in ten above {times[Frames * 9 / 10]:F2}), {allocated / Frames} bytes allocated");
    }
}
