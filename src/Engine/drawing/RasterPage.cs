using SkiaSharp;

namespace Quorvex;

/// <summary>A large texture that holds many pictures, packed in shelves.</summary>
internal sealed class RasterPage
{
    public const int Side = 2048;

    private readonly List<Shelf> shelves = [];
    private int used;

    public Texture Texture { get; } = new(0, Side, Side, upsideDown: false);

    /// <summary>The last frame that drew from the page.</summary>
    public long LastFrame { get; set; }

    /// <summary>Finds room for a picture.</summary>
    public bool TryTake(int width, int height, out SKPointI place)
    {
        var best = -1;
        for (var i = 0; i < shelves.Count; i++)
            if (shelves[i].Height >= height && shelves[i].Used + width <= Side && (best < 0 || shelves[i].Height < shelves[best].Height))
                best = i;
        var wastesMuch = best < 0 || shelves[best].Height > height * 3 / 2;
        if (wastesMuch && used + height <= Side && width <= Side)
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
    }

    private readonly record struct Shelf(int Y, int Height, int Used);
}
