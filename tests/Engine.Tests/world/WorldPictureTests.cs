/*
 * Builds small worlds out of nodes and checks what the window shows of them. One test projects
 * known places through the camera and reads their pixels; two others change a scene step by step
 * and let LookAfter compare a picture drawn in parts with one drawn whole; the last resizes the
 * window while a match loads. World.Use and WorldRenderer.Drawing are static, so each test sets
 * them before it opens its engine. Within a test, a step starts from the scene that the step
 * before has left.
 */
using System.Numerics;
using Quorvex;
using SkiaSharp;

namespace Engine.Tests;

/// <summary>What a scene's own objects look like in the window, from both seats.</summary>
public sealed class WorldPictureTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Canvases_meshes_lines_and_figures_are_drawn_where_the_camera_sees_them(int side)
    {
        var art = Path.Combine(HouseArt.Folder, "..", "battle");
        World.Use(ArtFolder.Open(art), MeshCache.Open(ContentFolder.PathOf(ContentFolder.Meshes)));
        WorldRenderer.Drawing = UnitDrawing.Sprites;
        var window = new Window("World", Seats.Width, Seats.Height, isHidden: true);
        using var engine = Quorvex.Engine.Open(new EngineOptions(), window);
        // Side 0 looks from negative z and side 1 from positive z, at the places that Seats uses.
        float toOwn = side == 0 ? -1 : 1;
        var camera = Place<Camera>(new(0, 51.8f, 41.6f * toOwn));
        camera.Slant = .42f;
        camera.Node.LookAt(new(0, 0, 4 * toOwn));

        // A cell of the overlay, as the battlefield's grid marks it.
        var ground = Place<WorldCanvas>(new(-9, 0, -15));
        // Turned by 90 degrees, the canvas lies flat and its y runs along the world's z. With its
        // corner at (3, 20), the cell covers x from -6 to -5 and z from 5 to 6, and its middle,
        // (-5.5, 0, 5.5), is read below.
        ground.Node.LocalEulerAngles = new(90, 0, 0);
        var cell = new UiNode { AnchorMin = Vector2.Zero, AnchorMax = Vector2.Zero, Pivot = Vector2.Zero };
        (cell.Size, cell.Position) = (Vector2.One, new(3, 20, 0));
        cell.Add<Image>().Sprite = Sprite.Of(Filled(new Color(1, 0, 1)));
        cell.SetParent(ground.Node);

        var wall = Place<MeshRenderer>(new(4, 0, 5));
        wall.Node.Add<MeshFilter>().Mesh = new Mesh
        {
            Vertices = [new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1)],
            Colors = [.. Enumerable.Repeat(new Color(1, 1, 0), 4)],
        };
        // The two triangles make a flat square from (3, 4) to (5, 6) in x and z. The point read
        // below, (4.5, 4.5), lies in the second one, so the first alone would not do.
        wall.Node.Get<MeshFilter>()!.Mesh!.SetTriangles([0, 1, 2, 0, 2, 3]);

        var line = Place<Line>(default);
        (line.Start, line.End, line.Width) = (new(-4, 1, -6), new(4, 1, -6), .5f);
        line.SharedMaterials = [new Material("line")];
        line.SharedMaterials[0].SetTexture("_MainTex", Filled(new Color(0, 1, 1)));

        var figure = Place<Figure>(new(-4, 0, -10));
        (figure.Model, figure.SharedMaterials) = ("Keep", [new Material("blue")]);

        // With several samples a pixel, by functions that each new window loads anew.
        Assert.NotEqual(0u, World.Card("Keep", 140, 168).Handle);

        engine.Step();
        var file = Path.Combine(folder, "world.png");
        window.Draw(file);
        using var picture = SKBitmap.Decode(file);

        Assert.Equal(new SKColor(255, 0, 255), At(new(-5.5f, 0, 5.5f)));
        Assert.Equal(new SKColor(255, 255, 0), At(new(4.5f, 0, 4.5f)));
        Assert.Equal(new SKColor(0, 255, 255), At(new(1, 1, -6)));
        var roof = At(new(-4, 2.6f, -10));
        Assert.True(roof.Blue > 150 && roof.Red < 100, $"the roof is {roof}");

        SKColor At(Vector3 place)
        {
            Assert.True(camera.ToScreen(place, out var pixel));
            // Screen y counts from the bottom and bitmap rows from the top, so y 0 is row 1279.
            return picture.GetPixel((int)pixel.X, picture.Height - 1 - (int)pixel.Y);
        }
    }

    /// <summary>Without a graphics card, only the island and what else has changed is drawn in each frame.</summary>
    [Fact]
    public void Beside_the_island_of_a_wide_window_nothing_is_missed_that_changes()
    {
        World.Use(ArtFolder.Open(Path.Combine(HouseArt.Folder, "..", "battle")), MeshCache.Open(ContentFolder.PathOf(ContentFolder.Meshes)));
        WorldRenderer.Drawing = UnitDrawing.Sprites;
        var window = new Window("Wide", 1600, 640, isHidden: true);
        using var engine = Quorvex.Engine.Open(new EngineOptions(), window);
        var camera = Place<Camera>(new(0, 51.8f, -41.6f));
        camera.Slant = .42f;
        camera.Node.LookAt(new(0, 0, -4));
        Place<Stage>(default);
        var figure = Place<Figure>(new(-4, 0, -10));
        (figure.Model, figure.SharedMaterials) = ("Keep", [new Material("blue")]);
        var root = new UiNode();
        root.Add<Canvas>();
        root.SetParent(null);
        var plate = new UiNode { AnchorMin = Vector2.Zero, AnchorMax = Vector2.Zero, Size = new(60, 60), Position = new(80, 300, 0) };
        // Half transparent, so pixels left over from an earlier frame would show through it.
        plate.Add<Image>().Sprite = Sprite.Of(Filled(new Color(.5f, 0, 0, .5f)));
        plate.SetParent(root);
        engine.Step();

        Look("a figure moves", () => figure.Node.LocalPosition += Vector3.UnitX);
        Look("a plate moves", MovePlate);
        Look("nothing moves", () => { });
        // The effect is placed beside the island, and its arrival is the change that the next line
        // looks at.
        var effect = Place<Particles>(new(30, 0, 0));
        (effect.Effect, effect.Loop, effect.StartSize) = (World.Effects.Values.First(one => one.IsLasting).Name, true, 3);
        Look("an effect comes", () => { });
        Look("it goes", () => effect.Node.Destroy());
        Look("the camera moves", () => camera.Node.LocalPosition += Vector3.UnitX);
        // Without a camera there is no world to draw, so the plate alone changes; after that the
        // world has to come back whole.
        Look("only the plate is left", () => camera.Enabled = false);
        Look("it moves", MovePlate);
        Look("the world comes back", () => camera.Enabled = true);
        for (var frame = 0; frame < 40; frame++)
            window.Draw(); // a camera that rests gets a better picture of the stage
        Look("the plate moves", MovePlate);
        Look("the world goes", () => camera.Enabled = false);
        Look("it comes back once more", () => camera.Enabled = true);

        // Once a veil is solid, what it shows of the world is all that there is.
        var field = Mean();
        var veil = new UiNode();
        veil.Place("fill", default);
        veil.SetParent(root);
        var blur = veil.Add<BlurBehind>();
        Look("a veil fades in", () => blur.Color = Color.White with { A = .5f });
        Look("it hides the world", () => blur.Color = Color.White);
        // Blurring moves colour about but hardly changes the mean. A difference of at most 2, in a
        // sum of three channels that can reach 765, shows that the veil still holds the world.
        Assert.Equal(field, Mean(), 2f);
        Look("it goes", () => veil.Destroy());

        float Mean()
        {
            using var picture = window.Picture().Pixels!;
            return (float)picture.Pixels.Average(static pixel => pixel.Red + pixel.Green + pixel.Blue);
        }

        void MovePlate() => plate.Position += new Vector3(20, 0, 0);

        void Look(string what, Action change) => LookAfter(engine, window, what, change);
    }

    [Fact]
    public void On_the_field_nothing_is_missed_that_changes()
    {
        World.Use(ArtFolder.Open(Path.Combine(HouseArt.Folder, "..", "battle")), MeshCache.Open(ContentFolder.PathOf(ContentFolder.Meshes)));
        WorldRenderer.Drawing = UnitDrawing.Sprites;
        var window = new Window("Field", Seats.Width, Seats.Height, isHidden: true);
        using var engine = Quorvex.Engine.Open(new EngineOptions(), window);
        var camera = Place<Camera>(new(0, 51.8f, -41.6f));
        camera.Slant = .42f;
        camera.Node.LookAt(new(0, 0, -4));
        Place<Stage>(default);
        // The camera stands at z -41.6, so the tower at -10 is nearer to it than the squire, who
        // later goes to -8.6, right behind the tower.
        var (tower, squire, gnasher) = (Stand("Keep", "blue", new(-4, 0, -10)), Stand("Squire", "red", new(-4, 0, -6)), Stand("Gnasher", "blue", new(3, 0, 2)));
        var ground = Place<WorldCanvas>(new(-9, 0, -15));
        ground.Node.LocalEulerAngles = new(90, 0, 0);
        // The place (12, 8) on the flat canvas is (3, 0, -7) in the world, in among the figures.
        var range = new UiNode { AnchorMin = Vector2.Zero, AnchorMax = Vector2.Zero, Size = new(6, 6), Position = new(12, 8, 0) };
        range.Add<Image>().Sprite = Sprite.Of(Filled(new Color(.4f, .4f, 0, .5f)));
        range.SetParent(ground.Node);
        engine.Step();

        Look("all stand", () => { });
        Look("one walks", () => (squire.Motion, squire.Node.LocalPosition) = ("walk", new(-4, 0, -7)));
        Look("he walks behind the tower", () => squire.Node.LocalPosition = new(-4, 0, -8.6f));
        Look("he comes out", () => squire.Node.LocalPosition = new(-1, 0, -9));
        Look("another strikes", () => gnasher.Strike(.1f, .3f));
        Look("one dies", () => squire.React("die"));
        Look("he is gone", () => squire.Node.Destroy());
        Look("a range moves", () => range.Position += new Vector3(1.5f, 0, 0));
        Look("it goes", () => range.Active = false);
        Look("the tower falls", () => tower.React("collapse"));
        // A narrower view makes the figures larger on the screen, so pictures of the old size no
        // longer fit.
        Look("the camera comes closer", () => camera.FieldOfView /= 1.1f);
        Look("it rests", () => { }, frames: 30);
        Look("one walks there", () => gnasher.Node.LocalPosition = new(5, 0, 0));

        void Look(string what, Action change, int frames = 4) => LookAfter(engine, window, what, change, frames);

        static Figure Stand(string model, string team, Vector3 place)
        {
            var figure = Place<Figure>(place);
            (figure.Model, figure.SharedMaterials) = (model, [new Material(team)]);
            return figure;
        }
    }

    /// <summary>Pictures of another size would have to be stretched in each frame of the match.</summary>
    [Theory]
    [InlineData(1)] // before there is a field
    [InlineData(4)] // while its stage is painted
    public void A_window_that_gets_its_size_while_a_match_loads_has_a_field_that_fits(int steps)
    {
        World.Use(ArtFolder.Open(Path.Combine(HouseArt.Folder, "..", "battle")), MeshCache.Open(ContentFolder.PathOf(ContentFolder.Meshes)));
        WorldRenderer.Drawing = UnitDrawing.Sprites;
        using var engine = Quorvex.Engine.Open(new EngineOptions(), new Window("Late", 400, 700));
        var camera = Place<Camera>(new(0, 51.8f, -41.6f));
        camera.Enabled = false;
        Place<Stage>(default);
        var step = 0;
        // Prepare works on as the loop asks for its next step, so the resize below falls between
        // two steps of the loading.
        foreach (var task in WorldRenderer.Current!.Prepare(camera))
        {
            task?.Wait(TestContext.Current.CancellationToken);
            if (++step != steps)
                continue;
            Raylib_cs.Raylib.SetWindowSize(480, 800);
            // The window system may apply the new size late; engine steps pick it up, for at most
            // five seconds.
            for (var end = Clock.Real + 5; Canvas.Window.X != 480 && Clock.Real < end;)
                engine.Step();
        }
        // Had the loading ended by then, the size would not have changed during it and the test
        // would show nothing.
        Assert.True(step > steps);
        camera.Enabled = true;
        // The field may take its new size some frames later, but within 100.
        for (var frame = 0; frame < 100 && WorldRenderer.Current.Field!.Width != 480; frame++)
            engine.Step();
        Assert.Equal((480, 800), (WorldRenderer.Current.Field!.Width, WorldRenderer.Current.Field.Height));
    }

    /// <summary>What is drawn in parts has to look like the whole.</summary>
    private static void LookAfter(Quorvex.Engine engine, Window window, string what, Action change, int frames = 3)
    {
        change();
        for (var frame = 0; frame < frames; frame++)
        {
            engine.Step();
            // Starts at -1, so at least one picture is drawn, and goes on until a draw leaves the
            // count as it was: counts of 5, 8 and 8 mean two draws. Without a field the count is
            // 0.
            for (int pictures = -1, now; (now = WorldRenderer.Current!.Field?.Sprites?.Count ?? 0) != pictures; pictures = now)
                window.Draw(); // figures get their pictures a few at a time
            // The picture in parts comes first, because drawing the whole could make good what the
            // parts had missed.
            using var inParts = window.Picture().Pixels!;
            Window.DrawsParts = false;
            using var whole = window.Picture().Pixels!;
            // Set back before the assertion, as the switch is static and a failure would leave it
            // off for later tests.
            Window.DrawsParts = true;
            Assert.True(inParts.GetPixelSpan().SequenceEqual(whole.GetPixelSpan()), $"{what}, frame {frame}");
        }
    }

    private static Texture Filled(Color colour) => new(1, 1) { [0, 0] = colour };

    private static T Place<T>(Vector3 place) where T : Component, new()
    {
        var node = new Node(typeof(T).Name) { LocalPosition = place };
        var component = node.Add<T>();
        // Comes last, so that the component is already on the node when SetParent(null) puts it at
        // the top of the world.
        node.SetParent(null);
        return component;
    }
}
