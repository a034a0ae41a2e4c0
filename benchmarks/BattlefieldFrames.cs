using System.Diagnostics;
using System.Numerics;

namespace Quorvex.Benchmarks;

/// <summary>
/// Shows brawls of 40 and 80 units in a window of the game's size, prints the time of a frame, and saves pictures.
/// Usage: benchmarks battlefield [Sprites or Meshes] [720x1280]
/// </summary>
internal static class BattlefieldFrames
{
    private const int Frames = 150;
    private const string Output = "artifacts/pictures";

    private static TimeSpan usedBefore;

    public static void Run(string[] args)
    {
        Directory.CreateDirectory(Output);
        var size = (args.FirstOrDefault(static arg => char.IsDigit(arg[0])) ?? "720x1280").Split('x');
        var named = Enum.GetValues<UnitDrawing>().Where(one => args.Contains($"{one}")).ToArray();
        foreach (var drawing in named is [] ? Enum.GetValues<UnitDrawing>() : named)
            Run(drawing, int.Parse(size[0]), int.Parse(size[1]));
    }

    private static void Run(UnitDrawing drawing, int width, int height)
    {
        var watch = Stopwatch.StartNew();
        var window = new Window("Battlefield", width, height, isHidden: true); // the engine closes it
        using var engine = Engine.Open(new EngineOptions(), window);
        WorldRenderer.Drawing = drawing;
        World.Use(ArtFolder.Open("content/art/battle"), MeshCache.Open(ContentFolder.PathOf(ContentFolder.Meshes)));
        ArtScene battle = Scene("battle"), looks = Scene("looks");
        Print($"{drawing}: window and figures", watch);

        SaveCards(engine, window);
        Print("cards", watch);

        var camera = Place<Camera>(new(0, 51.8f, -41.6f));
        camera.Slant = .42f;
        camera.Node.LookAt(new(0, 0, -4));
        var stage = Place<Stage>(default);
        stage.Plots = [.. battle.Units.Where(unit => unit.Figure.Name is "Keep" or "Obelisk" or "Ashen King")
            .Select(unit => new Vector2(unit.Position.X, unit.Position.Z))];
        engine.Step();
        Print("stage", watch);
        World.Expect(World.Figures.All.Select(figure => (figure.Name, figure.IsBuilding ? Team.Red : Team.Blue)));
        while (World.PaintAhead()) { }
        Print($"{WorldRenderer.Current?.Field?.Sprites?.Count} pictures", watch);

        Node brawl = Show(battle, default), ghosts = Show(looks, default);
        ghosts.Active = false;
        Save("battle");
        Measure();
        foreach (var particles in brawl.GetAllBelow<Particles>())
            particles.Enabled = false;
        Measure(", without effects");
        var more = Show(battle, new(.9f, 0, .6f));
        Measure();
        brawl.Destroy();
        more.Destroy();
        Measure();
        ghosts.Active = true;
        Save("looks");

        void Save(string name)
        {
            for (var i = 0; i < 20; i++)
                engine.Step();
            window.Draw(Path.Combine(Output, $"{name}-{drawing}.png"));
        }

        void Measure(string what = "")
        {
            var times = new double[Frames];
            TimeSpan before = default;
            long allocated = 0;
            for (var i = -Frames; i < Frames; i++)
            {
                if (i == 0)
                    (before, allocated) = (Environment.CpuUsage.TotalTime, GC.GetAllocatedBytesForCurrentThread());
                var start = Stopwatch.GetTimestamp();
                engine.Step();
                if (i >= 0)
                    times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
            allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
            Array.Sort(times);
            var used = (Environment.CpuUsage.TotalTime - before).TotalMilliseconds / Frames;
            Console.WriteLine($"  {Figure.All.Count} units{what}: at best {times[0]:0.0} ms, median {times[Frames / 2]:0.0} ms, "
                + $"99 % below {times[Frames * 99 / 100]:0.0} ms, {used:0.0} ms of all processors, {allocated / Frames} bytes");
        }
    }

    /// <summary>All figures as cards, as large as in the battle's hand.</summary>
    private static void SaveCards(Engine engine, Window window)
    {
        const int columns = 4, width = 140, height = 168;
        var root = new UiNode();
        root.Add<Canvas>();
        root.SetParent(null);
        foreach (var (i, figure) in World.Figures.All.Index())
        {
            var card = World.Card(figure.Name, width, height);
            var place = new Vector2(160 + i % columns * 250, -240 - i / columns * 340);
            Add(card, place + new Vector2(0, CardPicture.Lift * height * 1.5f), CardPicture.Overhang);
        }
        engine.Step();
        window.Draw(Path.Combine(Output, "cards.png"));
        root.Destroy();

        void Add(Texture picture, Vector2 place, float size)
        {
            UiNode node = new() { AnchorMin = new(0, 1), AnchorMax = new(0, 1), Position = new(place, 0) };
            node.Size = new Vector2(width, height) * 1.5f * size;
            node.Add<RawImage>().Texture = picture;
            node.SetParent(root);
        }
    }

    internal static ArtScene Scene(string name) => new(World.Art, name, World.Figures, World.Effects);

    internal static Node Show(ArtScene scene, Vector3 offset)
    {
        var root = new Node(scene.ToString()!);
        foreach (var unit in scene.Units)
        {
            var figure = Place<Figure>(unit.Position + offset, root);
            figure.Node.LocalEulerAngles = new(0, unit.Heading, 0);
            (figure.Model, figure.Motion, figure.Time) = (unit.Figure.Name, unit.Clip.Name, unit.Time);
            figure.SharedMaterials = [new Material($"{unit.Team}-{unit.Look}".ToLowerInvariant())];
            figure.SharedMaterials[0].SetFloat("_Rim_Light_Intensity", unit.Rim);
        }
        foreach (var effect in scene.Effects)
        {
            var particles = Place<Particles>(effect.Place + offset, root);
            particles.Node.LocalEulerAngles = new(0, effect.Heading, 0);
            (particles.Effect, particles.Loop, particles.StartSize) = (effect.Effect.Name, true, effect.Size);
            particles.Target = effect.Target + offset;
        }
        root.SetParent(null);
        return root;
    }

    internal static T Place<T>(Vector3 place, Node? parent = null) where T : Component, new()
    {
        var node = new Node(typeof(T).Name) { LocalPosition = place };
        var component = node.Add<T>();
        node.SetParent(parent);
        return component;
    }

    private static void Print(string what, Stopwatch watch)
    {
        var used = Environment.CpuUsage.TotalTime;
        Console.WriteLine($"{what}: {watch.ElapsedMilliseconds} ms, {(used - usedBefore).TotalMilliseconds:0} ms of all processors");
        usedBefore = used;
        watch.Restart();
    }
}
