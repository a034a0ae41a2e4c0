/*
 * Draws battle scenes in a hidden window and checks that cached pictures of figures can stand in
 * for their meshes. Draw loads a stage, renders the units and returns the last frame, and
 * LargestDifference compares two such frames coarsely. The other two tests drive a SpriteCache
 * directly, in the order Want, Update, TryFind, once with too little room and once with very large
 * figures.
 */
using System.Numerics;
using Quorvex;
using Raylib_cs;
using SkiaSharp;

namespace Engine.Tests;

/// <summary>Real pictures of the real art, in a window.</summary>
public sealed class BattlefieldTests : IDisposable
{
    private static readonly string Content = Path.GetFullPath(Path.Combine(HouseArt.Folder, "..", "battle"));

    private readonly ArtFolder art = ArtFolder.Open(Content);
    private readonly MeshCache cache = MeshCache.Open(ContentFolder.PathOf(ContentFolder.Meshes));
    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Cached_pictures_look_like_the_meshes_from_both_seats()
    {
        using var window = new Window("Battlefield", Seats.Width, Seats.Height, isHidden: true);
        var figures = new FigureLibrary(art, cache);
        var scene = new ArtScene(art, "battle", figures, ParticleEffect.LoadAll(art));
        var units = scene.Units.Where(unit => unit.Reaction is null).ToList();

        using var meshes = Draw(window, UnitDrawing.Meshes, units, side: 0);
        using var sprites = Draw(window, UnitDrawing.Sprites, units, side: 0);
        // Half a turn of the units, seen from the other seat, should give the same picture. It
        // changes the shared units in place, so it has to follow the two pictures from side 0.
        foreach (var unit in units)
            (unit.Position, unit.Heading) = (Seats.Opposite(unit.Position), unit.Heading + 180);
        using var turned = Draw(window, UnitDrawing.Sprites, units, side: 1);

        Assert.InRange(LargestDifference(meshes, sprites), 0, 40); // a missing unit makes 70
        Assert.InRange(LargestDifference(sprites, turned), 0, 1);
    }

    private SKBitmap Draw(Window window, UnitDrawing drawing, List<UnitState> units, int side)
    {
        var seat = Seats.Of(side);
        using var field = new Battlefield(art, cache, new EffectAtlas(art), seat, drawing);
        // Loading goes on as the loop asks for the next step; a step without a task is null.
        foreach (var step in field.LoadStage("island", [], seat))
            step?.Wait();
        var file = Path.Combine(folder, "field.png");
        for (var i = drawing == UnitDrawing.Sprites ? 20 : 1; i >= 0; i--) // new pictures come a few a frame
        {
            Raylib.BeginDrawing();
            // The time stays at 1 in all frames, so pictures differ by way of drawing, seat and
            // units, not by the moment of an animation.
            field.Draw(seat, units, [], time: 1);
            // Sprites get 21 frames and meshes 2; the last, with i at 0, is the one saved, before
            // EndDrawing swaps the buffers.
            if (i == 0)
                Raylib.ExportImage(Raylib.LoadImageFromScreen(), file);
            Raylib.EndDrawing();
        }
        return SKBitmap.Decode(file);
    }

    /// <summary>Between the mean colours of fields of 40 pixels: a missing or misplaced unit shows, an edge does not.</summary>
    private static float LargestDifference(SKBitmap a, SKBitmap b)
    {
        // A picture of 720 by 1280 shrinks to 18 by 32 fields.
        const int size = 40;
        using SKBitmap smallA = Shrink(a), smallB = Shrink(b);
        float largest = 0;
        for (var y = 0; y < smallA.Height; y++)
            for (var x = 0; x < smallA.Width; x++)
                largest = MathF.Max(largest, Vector3.Distance(At(smallA, x, y), At(smallB, x, y)));
        return largest;

        static SKBitmap Shrink(SKBitmap picture) =>
            picture.Resize(new SKSizeI(picture.Width / size, picture.Height / size),
                new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        static Vector3 At(SKBitmap picture, int x, int y) =>
            new(picture.GetPixel(x, y).Red, picture.GetPixel(x, y).Green, picture.GetPixel(x, y).Blue);
    }

    [Fact]
    public void Units_stay_visible_while_the_picture_cache_overflows()
    {
        using var window = new Window("Battlefield", Seats.Width, Seats.Height, isHidden: true);
        using var meshes = new FigureMeshStore();
        // A page this low cannot hold all the pictures asked for below, 150 frames of three
        // figures.
        using var sprites = new SpriteCache(art, meshes, Seats.Of(0), pageHeight: 512);
        var figures = new FigureLibrary(art, cache);
        var some = new[] { "Squire", "Gnasher", "Lumen" }.Select(name => figures[name]).ToArray();
        var most = 0;
        for (var frame = 0; frame < 150; frame++)
        {
            // The heading turns by 15 degrees after ten frames, so frame 37 asks for heading 45
            // and step 7, and no key comes twice.
            var shown = some.Select(figure =>
                new SpriteKey(figure, Team.Blue, UnitLook.Plain, figure.Walk, frame / 10 * 15, frame % 10)).ToArray();
            foreach (var key in shown)
                sprites.Want(key);
            sprites.Update();
            Assert.All(shown, key => Assert.True(sprites.TryFind(key, out _), $"{key.Figure.Name} is gone in frame {frame}"));
            most = Math.Max(most, sprites.Count);
        }
        Assert.InRange(sprites.Count, 1, most - 1); // it did overflow
    }

    /// <summary>Two of them fill the canvas on which they are painted.</summary>
    [Fact]
    public void Figures_of_a_huge_window_find_room()
    {
        using var window = new Window("Battlefield", Seats.Width, Seats.Height, isHidden: true);
        using var meshes = new FigureMeshStore();
        using var sprites = new SpriteCache(art, meshes, Seats.Of(0).Resized(Seats.Width * 6, Seats.Height * 6));
        var keep = new FigureLibrary(art, cache)["Keep"];
        var key = new SpriteKey(keep, Team.Blue, UnitLook.Plain, keep.Idle, 0, 0);
        for (var heading = 0; heading < 360; heading += 15)
        {
            // The 24 headings, 0 to 345, are painted one at a time. The first is looked up at the
            // end and the count must be 24, so none may be dropped.
            sprites.Want(key with { Heading = heading });
            sprites.Update();
        }
        Assert.True(sprites.TryFind(key, out var kept));
        // At six times the window's size the figure meets the limit instead of growing past it.
        Assert.Equal(SpriteAtlas.Largest, kept.Figure.Height);
        Assert.Equal(360 / 15, sprites.Count);
    }
}
