using System.Diagnostics;
using System.Numerics;
using Raylib_cs;

namespace Quorvex.Benchmarks;

/// <summary>
/// Draws a brawl of 40 and 80 units in a window of the game's size, prints the time of a frame, and saves pictures.
/// Usage: benchmarks battlefield [output folder]
/// </summary>
internal static class BattlefieldFrames
{
    private const int Width = 720, Height = 1280, Frames = 300;

    public static void Run(string[] args)
    {
        string output = args.ElementAtOrDefault(0) ?? "artifacts/pictures";
        Directory.CreateDirectory(output);
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.InitWindow(Width, Height, "Battlefield");

        Stopwatch watch = Stopwatch.StartNew();
        ArtFolder art = ArtFolder.Open("content/art/battle", Console.WriteLine);
        const string cacheFile = "artifacts/meshes";
        MeshCache cache = MeshCache.Open(cacheFile);
        FigureLibrary figures = new(art, cache);
        Print("figures", watch);
        ArtScene scene = new(art, "battle", figures, ParticleEffect.LoadAll(art));
        WorldView seat = WorldView.LookAt(new(0, 51.8f, -41.6f), new(0, 0, -4), 32, Width, Height, .42f);
        Vector2[] cores = [new(-5.5f, -9.5f), new(5.5f, -9.5f), new(0, -12.5f), new(-5.5f, 9.5f), new(5.5f, 9.5f), new(0, 11.6f)];
        foreach (UnitDrawing drawing in (UnitDrawing[])[UnitDrawing.Sprites, UnitDrawing.Meshes])
        {
            watch.Restart();
            using Battlefield field = new(art, cache, seat, drawing);
            Print($"{drawing}: battlefield", watch);
            field.SetStage("island", cores, seat);
            Print("stage", watch);
            cache.Save(cacheFile);
            for (int i = 0; i < 40; i++)
                Draw(field, scene.Units, 1.3f);
            Save(Path.Combine(output, $"battle-{drawing}.png"));
            Print("40 first frames", watch);
            Measure(field, scene.Units);
            Measure(field, [.. scene.Units, .. scene.Units.Where(unit => !unit.Figure.IsBuilding).Select(Beside)]);
            Measure(field, []);
        }
        Raylib.CloseWindow();

        void Draw(Battlefield field, List<UnitState> units, float time)
        {
            Raylib.BeginDrawing();
            field.Draw(seat, units, scene.Effects, time);
            Raylib.EndDrawing();
        }

        void Measure(Battlefield field, List<UnitState> units)
        {
            double[] times = new double[Frames];
            for (int i = -Frames; i < Frames; i++)
            {
                scene.Advance(1 / 60f);
                long start = Stopwatch.GetTimestamp();
                Draw(field, units, i / 60f);
                if (i >= 0)
                    times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
            Array.Sort(times);
            Console.WriteLine($"  {units.Count} units: median {times[Frames / 2]:0.0} ms, 99 % below {times[Frames * 99 / 100]:0.0} ms");
        }
    }

    private static UnitState Beside(UnitState unit) => new()
    {
        Figure = unit.Figure,
        Team = unit.Team,
        Position = unit.Position + new Vector3(.9f, 0, .6f),
        Heading = unit.Heading + 20,
        Clip = unit.Clip,
        Time = (unit.Time + .4f) % 1,
    };

    private static void Print(string what, Stopwatch watch)
    {
        Console.WriteLine($"{what}: {watch.ElapsedMilliseconds} ms");
        watch.Restart();
    }

    private static void Save(string file)
    {
        Raylib_cs.Image image = Raylib.LoadImageFromScreen();
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8);
        Raylib.ExportImage(image, file);
        Raylib.UnloadImage(image);
    }
}
