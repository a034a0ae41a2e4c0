using System.Diagnostics;
using System.Numerics;
using Raylib_cs;

namespace Quorvex.Benchmarks;

/// <summary>
/// Draws a brawl of 40 and 80 units in a window of the game's size, prints the time of a frame, and saves pictures.
/// Usage: benchmarks battlefield [Sprites or Meshes]
/// </summary>
internal static class BattlefieldFrames
{
    private const int Width = 720, Height = 1280, Frames = 150;

    public static void Run(string[] args)
    {
        const string output = "artifacts/pictures";
        Directory.CreateDirectory(output);
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.InitWindow(Width, Height, "Battlefield");

        Stopwatch watch = Stopwatch.StartNew();
        ArtFolder art = ArtFolder.Open("content/art/battle");
        const string cacheFile = "artifacts/meshes";
        MeshCache cache = MeshCache.Open(cacheFile);
        FigureLibrary figures = new(art, cache);
        Print("figures", watch);
        ArtScene scene = new(art, "battle", figures, ParticleEffect.LoadAll(art));
        WorldView seat = WorldView.LookAt(new(0, 51.8f, -41.6f), new(0, 0, -4), 32, Width, Height, .42f);
        Vector2[] cores = [new(-5.5f, -9.5f), new(5.5f, -9.5f), new(0, -12.5f), new(-5.5f, 9.5f), new(5.5f, 9.5f), new(0, 11.6f)];
        SaveCards(art, figures, Path.Combine(output, "cards.png"));
        Print("cards", watch);
        foreach (UnitDrawing drawing in Enum.GetValues<UnitDrawing>().Where(one => args is [] || args.Contains($"{one}")))
        {
            watch.Restart();
            using Battlefield field = new(art, cache, seat, drawing);
            Print($"{drawing}: battlefield", watch);
            field.SetStage("island", cores, seat);
            Print("stage", watch);
            cache.Save(cacheFile);
            if (field.Sprites?.Cache is { } sprites && Environment.GetEnvironmentVariable("QUICK") == null)
            {
                foreach (FigureModel figure in figures.All)
                    sprites.Expect(figure, figure.IsBuilding ? Team.Red : Team.Blue);
                while (sprites.PaintAhead(TimeSpan.FromSeconds(1))) { }
                Gl.Finish();
                Print($"{sprites.Count} sprites", watch);
            }
            for (int i = 0; i < 40; i++)
                Draw(field, scene.Units, 1.3f);
            Save(Path.Combine(output, $"battle-{drawing}.png"));
            ArtScene looks = new(art, "looks", figures, ParticleEffect.LoadAll(art));
            for (int i = 0; i < 12; i++)
                Draw(field, looks.Units, 1.3f);
            Save(Path.Combine(output, $"looks-{drawing}.png"));
            Print("first frames", watch);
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
            TimeSpan before = default;
            for (int i = -Frames; i < Frames; i++)
            {
                if (i == 0)
                    before = Environment.CpuUsage.TotalTime;
                scene.Advance(1 / 60f);
                long start = Stopwatch.GetTimestamp();
                Draw(field, units, i / 60f);
                if (i >= 0)
                    times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
            Array.Sort(times);
            Console.WriteLine($"  {units.Count} units: at best {times[0]:0.0} ms, median {times[Frames / 2]:0.0} ms, 99 % below {times[Frames * 99 / 100]:0.0} ms, "
                + $"{(Environment.CpuUsage.TotalTime - before).TotalMilliseconds / Frames:0.0} ms of all processors");
        }
    }

    private static void SaveCards(ArtFolder art, FigureLibrary figures, string file)
    {
        const int columns = 8, width = 150, height = 180, gap = 14, top = 36;
        using CardPainter painter = new(art);
        CardPicture[] cards = figures.All.Select(figure => painter.Paint(figure, Team.Blue, width * 2, height * 2)).ToArray();
        Gl.Finish();
        RenderTexture2D sheet = Raylib.LoadRenderTexture(columns * (width + gap) + gap, (cards.Length + columns - 1) / columns * (height + top) + gap);
        Raylib.BeginTextureMode(sheet);
        Raylib.ClearBackground(new Raylib_cs.Color(42, 33, 64, 255));
        for (int i = 0; i < cards.Length; i++)
        {
            Vector2 size = new(width, height), corner = new(gap + i % columns * (width + gap), top + i / columns * (height + top));
            Show(cards[i].Backdrop, corner, size);
            Raylib.BeginScissorMode((int)corner.X, (int)corner.Y - top, width, height + top);
            Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
            Show(cards[i].Figure, corner + size * (1 - CardPainter.Overhang) / 2 - new Vector2(0, height * CardPainter.Lift), size * CardPainter.Overhang);
            Raylib.EndBlendMode();
            Raylib.EndScissorMode();
        }
        Raylib.EndTextureMode();
        Raylib_cs.Image image = Raylib.LoadImageFromTexture(sheet.Texture);
        Raylib.ImageFlipVertical(ref image);
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8);
        Raylib.ExportImage(image, file);

        static void Show(Texture texture, Vector2 corner, Vector2 size) => Raylib.DrawTexturePro(
            new Texture2D { Id = texture.Handle, Width = texture.Width, Height = texture.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 },
            new(0, 0, texture.Width, -texture.Height), new(corner, size), Vector2.Zero, 0, Raylib_cs.Color.White);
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

    private static TimeSpan usedBefore;

    private static void Print(string what, Stopwatch watch)
    {
        TimeSpan used = Environment.CpuUsage.TotalTime;
        Console.WriteLine($"{what}: {watch.ElapsedMilliseconds} ms, {(used - usedBefore).TotalMilliseconds:0} ms of all processors");
        usedBefore = used;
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
