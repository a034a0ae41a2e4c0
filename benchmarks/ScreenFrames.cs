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
        using var engine = Engine.Open(new EngineOptions { Title = "Screen", Platform = new() { Profile = "benchmark" } });
        Gallery.Show();
        engine.Step();
        Console.WriteLine($"first picture {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds:F0} ms after the start");
        UIWindowManager.LoadWindow<UIGenericWindow>("GALLERY_HOME")!.Show();

        Raylib.SetTargetFPS(0);
        var (frames, own) = (new double[Frames], new double[Frames]);
        var view = new CanvasView(new RasterCache((_, _, _) => { }));
        for (var i = 0; i < 60; i++)
        {
            engine.Step();
            view.Collect();
        }
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            engine.Step();
            frames[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            start = Stopwatch.GetTimestamp();
            view.Collect();
            own[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        Array.Sort(frames);
        Array.Sort(own);
        Console.WriteLine(
            $"a frame takes {frames[Frames / 2]:F1} ms (at best {frames[0]:F1}), {own[Frames / 2]:F2} ms of it to gather the drawing; {allocated / Frames} bytes allocated");
        engine.Picture(picture);
    }
}
