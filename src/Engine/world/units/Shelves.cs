namespace Quorvex;

/// <summary>Finds room for small pictures in a large one, those of like height side by side.</summary>
internal sealed class Shelves(int size)
{
    private const int Step = 16;

    private readonly Dictionary<int, (int X, int Y)> freePlaces = [];
    private int usedHeight;

    /// <summary>Share of the height that is taken.</summary>
    public float Used => (float)usedHeight / size;

    /// <summary>Whether that many more of the height find room, whatever else there is.</summary>
    public bool HasRoom(int count, int height) => usedHeight + count * (height + Step) <= size;

    public (int X, int Y) Place(int width, int height)
    {
        var shelf = (height + Step) / Step * Step;
        if (!freePlaces.TryGetValue(shelf, out var place) || place.X + width > size)
        {
            place = (0, usedHeight);
            usedHeight += shelf;
        }
        freePlaces[shelf] = (place.X + width + 1, place.Y);
        return place;
    }

    public void Clear()
    {
        usedHeight = 0;
        freePlaces.Clear();
    }
}
