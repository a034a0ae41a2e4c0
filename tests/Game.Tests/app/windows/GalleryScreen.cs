/*
 * Runs the gallery on a headless engine for other tests and collects what it logs as Complaints.
 * It takes over the global Log.Sink before the gallery is shown, and Dispose gives that back along
 * with the other shared state.
 */
using System.Numerics;
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>The gallery as a user has it, without a window.</summary>
internal sealed class GalleryScreen : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;

    private readonly Action<LogLevel, string, string> before = Log.Sink;

    public GalleryScreen()
    {
        Assets.Use(typeof(Gallery).Assembly);
        Engine = Engine.Headless(new() { Platform = new() { Data = folder } });
        Log.Sink = Keep;
        Gallery.Show();
        Wait(0.2);
    }

    public Engine Engine { get; }

    /// <summary>Errors and warnings so far.</summary>
    public List<string> Complaints { get; } = [];

    public static Vector2 Middle(string path) => ((UiNode)Scene.Find(path)!).WorldRect.Center;

    public void Wait(double seconds)
    {
        // Steps in sixtieths of a second until the time is used up, so 0.5 makes about 30 frames.
        for (var left = seconds; left > 0; left -= 1 / 60.0)
            Engine.Step();
    }

    public void Dispose()
    {
        Log.Sink = before;
        Engine.Dispose();
        Lookups.Account = null;
        CoreObjectProxyManager.Instance.unload();
        Directory.Delete(folder, recursive: true);
    }

    private void Keep(LogLevel level, string text, string stack)
    {
        // Everything above plain Log counts as a complaint, with its stack.
        if (level != LogLevel.Log)
            Complaints.Add(text + stack);
    }
}
