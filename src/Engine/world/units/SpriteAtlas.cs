using System.Numerics;

namespace Quorvex;

/// <summary>
/// A piece of the atlas, counted from its lower left corner; the foot is the point, from the piece's upper left corner,
/// that stands on the ground.
/// </summary>
internal readonly record struct Cutting(int Page, int X, int Y, int Width, int Height, Vector2 Foot);

/// <summary>
/// Keeps many small pictures in two textures, those of like height side by side. When the newer one is full, the older
/// one is emptied and takes over.
/// </summary>
internal sealed class SpriteAtlas : IDisposable
{
    public const int Largest = 384;

    private const int Size = 4096, ShelfStep = 16;

    private readonly RenderTarget[] pages = [new(Size, Size), new(Size, Size)];
    private readonly Dictionary<int, (int X, int Y)> freePlaces = [];
    private int usedHeight;

    public int NewPage { get; private set; }

    /// <summary>Share of the newer page that is taken.</summary>
    public float Used => (float)usedHeight / Size;

    /// <summary>No room for two more of the largest.</summary>
    public bool IsFull => usedHeight + 2 * (Largest + ShelfStep) > Size;

    public Cutting Place(int width, int height, Vector2 foot)
    {
        int shelf = (height + ShelfStep) / ShelfStep * ShelfStep;
        if (!freePlaces.TryGetValue(shelf, out (int X, int Y) place) || place.X + width > Size)
        {
            place = (0, usedHeight);
            usedHeight += shelf;
        }
        freePlaces[shelf] = (place.X + width + 1, place.Y);
        return new(NewPage, place.X, place.Y, width, height, foot);
    }

    /// <summary>Empties the older page.</summary>
    public void TurnPage()
    {
        NewPage = 1 - NewPage;
        usedHeight = 0;
        freePlaces.Clear();
    }

    /// <summary>Ends a drawing and keeps an area of it.</summary>
    public void Keep(RenderTarget picture, int x, int y, in Cutting cutting) =>
        picture.EndInto(pages[cutting.Page], x, y, cutting.Width, cutting.Height, cutting.X, cutting.Y);

    /// <summary>Copies a piece of the older page into the newer one.</summary>
    public Cutting Renew(in Cutting old)
    {
        Cutting renewed = Place(old.Width, old.Height, old.Foot);
        pages[old.Page].CopyTo(pages[renewed.Page], old.X, old.Y, old.Width, old.Height, renewed.X, renewed.Y);
        return renewed;
    }

    /// <summary>Turned in degrees about its foot.</summary>
    public void Draw(QuadBatch batch, in Cutting cutting, Vector2 foot, Vector2 scale, float turn, PackedColour colour,
        PackedColour effect)
    {
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(turn));
        Vector2 half = new Vector2(cutting.Width, cutting.Height) / 2 * scale;
        Vector2 toMiddle = half - cutting.Foot * scale;
        Vector2 middle = foot + new Vector2(toMiddle.X * cos - toMiddle.Y * sin, toMiddle.X * sin + toMiddle.Y * cos);
        Vector2 from = new Vector2(cutting.X, cutting.Y + cutting.Height) / Size;
        Vector2 to = new Vector2(cutting.X + cutting.Width, cutting.Y) / Size;
        batch.Add(pages[cutting.Page].Texture.Id,
            new Quad(middle, new Vector2(cos, sin) * half.X, new Vector2(-sin, cos) * half.Y, from, to, colour, effect));
    }

    public void Dispose()
    {
        foreach (RenderTarget page in pages)
            page.Dispose();
    }
}
