using SkiaSharp;

namespace Quorvex;

/// <summary>A texture that holds many pictures, packed in shelves, or a single one that is too large to share.</summary>
internal sealed class RasterPage
{
    /// <summary>Of a picture.</summary>
    public const int LargestSide = 8192;

    private const int SharedWidth = 2048, SharedHeight = 1024, TallestShared = 256;

    /// <summary>Heights of shelves are multiples of it, so that pictures of nearly the same height share one.</summary>
    private const int Step = 8;

    private readonly List<Shelf> shelves = [];
    private int used;

    /// <param name="width">Of the first picture that it has to take.</param>
    /// <param name="height">Its height.</param>
    public RasterPage(int width, int height)
    {
        var isShared = width <= SharedWidth && height <= TallestShared;
        Texture = isShared ? new(0, SharedWidth, SharedHeight, upsideDown: false) : new(0, width, height, upsideDown: false);
    }

    public Texture Texture { get; }

    /// <summary>What it takes of the memory.</summary>
    public int Pixels => Texture.Width * Texture.Height;

    /// <summary>The last frame that drew from the page.</summary>
    public long LastFrame { get; set; }

    /// <summary>Finds room for a picture.</summary>
    public bool TryTake(int width, int height, out SKPointI place)
    {
        var best = -1;
        for (var i = 0; i < shelves.Count; i++)
            if (shelves[i].Height >= height && shelves[i].Used + width <= Texture.Width && (best < 0 || shelves[i].Height < shelves[best].Height))
                best = i;
        var wastesMuch = best < 0 || shelves[best].Height > height * 3 / 2;
        var tall = Math.Min((height + Step - 1) / Step * Step, Texture.Height - used);
        if (wastesMuch && tall >= height && width <= Texture.Width)
        {
            best = shelves.Count;
            shelves.Add(new Shelf(used, tall, 0));
            used += tall;
        }

        place = default;
        if (best < 0)
            return false;
        var shelf = shelves[best];
        place = new(shelf.Used, shelf.Y);
        shelves[best] = shelf with { Used = shelf.Used + width };
        return true;
    }

    private readonly record struct Shelf(int Y, int Height, int Used);
}
