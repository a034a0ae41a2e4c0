namespace Quorvex;

/// <summary>Finds room for small pictures in a large one, those of like height side by side.</summary>
internal sealed class Shelves(int width, int height)
{
    private const int Step = 16;

    private readonly Dictionary<int, (int X, int Y)> freePlaces = [];
    private int usedHeight;

    /// <summary>A side that has room for two by two pictures whose own side is no longer than this.</summary>
    public static int SideForFour(int largest) => 2 * ShelfFor(largest);

    /// <summary>Share of the height that is taken.</summary>
    public float Used => (float)usedHeight / height;

    /// <summary>False when there is no room.</summary>
    public bool TryPlace(int wide, int tall, out (int X, int Y) place)
    {
        var shelf = ShelfFor(tall);
        if (!freePlaces.TryGetValue(shelf, out place) || place.X + wide > width)
        {
            if (usedHeight + shelf > height)
                return false;
            place = (0, usedHeight);
            usedHeight += shelf;
        }
        freePlaces[shelf] = (place.X + wide + 1, place.Y);
        return true;
    }

    public void Clear()
    {
        usedHeight = 0;
        freePlaces.Clear();
    }

    private static int ShelfFor(int tall) => (tall + Step) / Step * Step;
}
