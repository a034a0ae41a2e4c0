namespace Quorvex;

/// <summary>How high the items of a list are, and where they lie. Those never measured are taken to be like the first.</summary>
internal sealed class RowHeights
{
    private readonly List<float> heights = []; // not a number until measured
    private readonly List<float> tops = [];
    private int valid; // so many tops hold
    private float guess = 100, gap;
    private bool hasGuess;
    private int across = 1;

    public int Count => heights.Count;

    /// <summary>Distance between neighbours.</summary>
    public float Gap { get => gap; set => (gap, valid) = (value, 0); }

    /// <summary>So many stand side by side.</summary>
    public int Across { get => across; set => (across, valid) = (value, 0); }

    /// <summary>Height of all together.</summary>
    public float Total => Count == 0 ? 0 : Foot(Count - 1);

    public float this[int item]
    {
        get => float.IsNaN(heights[item]) ? guess : heights[item];
        set
        {
            heights[item] = value;
            valid = Math.Min(valid, item + 1);
            if (!hasGuess)
                (guess, hasGuess, valid) = (value, true, 0);
        }
    }

    /// <summary>Starts over with this many.</summary>
    public void Reset(int count)
    {
        (hasGuess, valid) = (false, 0);
        heights.Clear();
        Insert(0, count);
    }

    public void Insert(int at, int count)
    {
        heights.InsertRange(at, Enumerable.Repeat(float.NaN, count));
        valid = Math.Min(valid, at);
    }

    public void Remove(int at, int count)
    {
        heights.RemoveRange(at, count);
        valid = Math.Min(valid, at);
    }

    /// <summary>Distance from the first item's top; for the number of items, where the next would lie.</summary>
    public float Top(int item)
    {
        while (tops.Count <= Count)
            tops.Add(0);
        for (; valid <= item; valid++)
            tops[valid] = valid == 0 ? 0 : valid % across > 0 && valid < Count ? tops[valid - 1] : Foot(valid - 1) + gap;
        return tops[item];
    }

    /// <summary>Distance from the first item's top to the foot of the highest that stands beside this one.</summary>
    public float Foot(int item)
    {
        var (first, highest) = (item - item % across, 0f);
        for (var i = first; i < Math.Min(Count, first + across); i++)
            highest = MathF.Max(highest, this[i]);
        return Top(item) + highest;
    }

    /// <summary>The item that lies at this distance from the first one's top, or the first that stands beside it.</summary>
    public int At(float distance)
    {
        Top(Count);
        var found = tops.BinarySearch(0, Count, distance, null);
        found = Math.Clamp(found >= 0 ? found : ~found - 1, 0, Math.Max(0, Count - 1));
        return found - found % across;
    }
}
