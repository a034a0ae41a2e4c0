using SkiaSharp;

namespace Quorvex;

/// <summary>A large texture that holds many pictures, packed in shelves.</summary>
internal sealed class RasterPage(int leastWidth, int leastHeight)
{
    /// <summary>Of a picture.</summary>
    public const int LargestSide = 8192;

    private const int Side = 2048;

    private readonly List<Shelf> shelves = [];
    private int used;

    /// <summary>Larger than usual where a large screen shows a large picture.</summary>
    public Texture Texture { get; } = new(0, Math.Max(Side, leastWidth), Math.Max(Side, leastHeight), upsideDown: false);

    /// <summary>The last frame that drew from the page.</summary>
    public long LastFrame { get; set; }

    public bool Fits(int width, int height) => width <= Texture.Width && height <= Texture.Height;

    /// <summary>Finds room for a picture.</summary>
    public bool TryTake(int width, int height, out SKPointI place)
    {
        var best = -1;
        for (var i = 0; i < shelves.Count; i++)
            if (shelves[i].Height >= height && shelves[i].Used + width <= Texture.Width && (best < 0 || shelves[i].Height < shelves[best].Height))
                best = i;
        var wastesMuch = best < 0 || shelves[best].Height > height * 3 / 2;
        if (wastesMuch && used + height <= Texture.Height && width <= Texture.Width)
        {
            best = shelves.Count;
            shelves.Add(new Shelf(used, height, 0));
            used += height;
        }

        place = default;
        if (best < 0)
            return false;
        var shelf = shelves[best];
        place = new(shelf.Used, shelf.Y);
        shelves[best] = shelf with { Used = shelf.Used + width };
        return true;
    }

    public void Clear()
    {
        shelves.Clear();
        used = 0;
        Texture.Edits++;
    }

    private readonly record struct Shelf(int Y, int Height, int Used);
}
