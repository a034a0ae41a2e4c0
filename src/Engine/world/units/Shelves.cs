namespace Quorvex;

/// <summary>Finds room for small pictures in a large one, those of like height side by side.</summary>
internal sealed class Shelves(int width, int height)
{
    private const int Step = 16;

    private readonly Dictionary<int, (int X, int Y)> freePlaces = [];
    private int usedHeight;

    /// <summary>Share of the height that is taken.</summary>
    public float Used => (float)usedHeight / height;

    /// <summary>Whether that many more of the height find room, whatever else there is.</summary>
    public bool HasRoom(int count, int tall) => usedHeight + count * (tall + Step) <= height;

    public (int X, int Y) Place(int wide, int tall)
    {
        var shelf = (tall + Step) / Step * Step;
        if (!freePlaces.TryGetValue(shelf, out var place) || place.X + wide > width)
        {
            place = (0, usedHeight);
            usedHeight += shelf;
        }
        freePlaces[shelf] = (place.X + wide + 1, place.Y);
        return place;
    }

    public void Clear()
    {
        usedHeight = 0;
        freePlaces.Clear();
    }
}
