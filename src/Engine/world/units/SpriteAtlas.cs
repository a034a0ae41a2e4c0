using System.Numerics;

namespace Quorvex;

/// <summary>
/// A piece of the atlas, counted from its lower left corner; the foot is the point, from the piece's upper left corner,
/// that stands on the ground.
/// </summary>
internal readonly record struct Cutting(int Page, int X, int Y, int Width, int Height, Vector2 Foot);

/// <summary>
/// Keeps many small pictures in a few textures. When the newest one is full, the oldest one is emptied and takes over.
/// </summary>
internal sealed class SpriteAtlas(ArtFolder art, int width, int height) : IDisposable
{
    /// <summary>Width and height of a piece.</summary>
    public const int Largest = 384;

    private const int Pages = 6;

    private readonly RenderTarget?[] pages = new RenderTarget?[Pages];
    private readonly int[] turns = new int[Pages];
    private readonly Vector2 size = new(width, height);
    private readonly Shelves shelves = new(width, height);
    private readonly ShaderProgram copyShader = new(art, "quads", "particle");
    private readonly QuadBatch copies = new();

    public int NewPage { get; private set; }

    /// <summary>The next to be emptied.</summary>
    public int OldPage => (NewPage + 1) % pages.Length;

    /// <summary>Share of the newest page that is taken.</summary>
    public float Used => shelves.Used;

    /// <summary>Makes a page, which takes longer than a frame of a match has; false when all are there.</summary>
    public bool TryOpen()
    {
        var next = Array.IndexOf(pages, null);
        if (next < 0)
            return false;
        Page(next);
        return true;
    }

    /// <summary>Makes the page that is filled next; false when it is there.</summary>
    public bool TryBegin()
    {
        var isMissing = pages[NewPage] is null;
        Page(NewPage);
        return isMissing;
    }

    /// <summary>
    /// Finds room for a part of a texture, given by its upper left and lower right corner. It is copied by the next Fill.
    /// </summary>
    /// <returns>False when the page is full.</returns>
    public bool TryKeep(uint texture, Vector2 from, Vector2 to, int wide, int tall, Vector2 foot, out Cutting kept)
    {
        kept = default;
        if (!shelves.TryPlace(wide, tall, out var place))
            return false;
        var (x, y) = place;
        var half = new Vector2(wide, tall) / 2;
        copies.Add(texture, new Quad(new Vector2(x, height - y - tall) + half, new(half.X, 0), new(0, half.Y), from, to,
            PackedColour.White, default));
        kept = new(NewPage, x, y, wide, tall, foot);
        return true;
    }

    /// <summary>Copies everything that Keep has found room for.</summary>
    public void Fill()
    {
        Page(NewPage).Resume();
        Gpu.Begin();
        copies.Draw(copyShader, width, height);
        Gpu.End();
        RenderTarget.Pause();
    }

    /// <summary>Copies a piece of an older page into the newest one, if that has room.</summary>
    public bool TryRenew(in Cutting old, out Cutting renewed)
    {
        renewed = default;
        if (!shelves.TryPlace(old.Width, old.Height, out var place))
            return false;
        Page(old.Page).CopyTo(Page(NewPage), old.X, old.Y, old.Width, old.Height, place.X, place.Y);
        renewed = new(NewPage, place.X, place.Y, old.Width, old.Height, old.Foot);
        return true;
    }

    /// <summary>Frees all pages but the newest. They are made again when they are needed.</summary>
    public void FreeOld()
    {
        for (var i = 0; i < pages.Length; i++)
            if (i != NewPage)
            {
                pages[i]?.Dispose();
                pages[i] = null;
            }
    }

    /// <summary>Empties the oldest page.</summary>
    public void TurnPage()
    {
        NewPage = OldPage;
        turns[NewPage]++;
        shelves.Clear();
    }

    /// <summary>Turned in degrees about its foot.</summary>
    public Quad Place(in Cutting cutting, Vector2 foot, Vector2 scale, float turn, PackedColour colour,
        PackedColour effect)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(turn));
        var half = new Vector2(cutting.Width, cutting.Height) / 2 * scale;
        var toMiddle = half - cutting.Foot * scale;
        var middle = foot + new Vector2(toMiddle.X * cos - toMiddle.Y * sin, toMiddle.X * sin + toMiddle.Y * cos);
        // Half a pixel is left out all round: smoothing would mix in what lies beside the piece.
        half -= scale / 2;
        var from = new Vector2(cutting.X + .5f, cutting.Y + cutting.Height - .5f) / size;
        var to = new Vector2(cutting.X + cutting.Width - .5f, cutting.Y + .5f) / size;
        return new Quad(middle, new Vector2(cos, sin) * half.X, new Vector2(-sin, cos) * half.Y, from, to, colour, effect);
    }

    /// <summary>Another one for each page, and once that has been emptied.</summary>
    public ulong LookOf(in Cutting cutting) => TextureOf(cutting) | (ulong)turns[cutting.Page] << 32;

    public uint TextureOf(in Cutting cutting) => Page(cutting.Page).Texture.Id;

    public void Dispose()
    {
        foreach (var page in pages)
            page?.Dispose();
        copyShader.Dispose();
        copies.Dispose();
    }

    private RenderTarget Page(int number) => pages[number] ??= new RenderTarget(width, height);
}
