using System.Runtime.InteropServices;

namespace Quorvex;

/// <summary>
/// Tells where a frame looks other than the one before. The window is laid out in tiles; each sums up, in their order, all quads that
/// reach it, so whatever comes, goes or changes is noticed exactly where it can be seen.
/// </summary>
internal sealed class ChangedAreas
{
    private const int Side = 32;

    /// <summary>Drawing this many pixels costs about as much as beginning one more area.</summary>
    private const int Slack = 8 * Side * Side;

    private readonly List<Rect> areas = [];
    private ulong[] now = [], before = [];
    private int columns, rows;

    /// <summary>Areas of whole pixels that do not overlap.</summary>
    public List<Rect> Find(DrawList list, int width, int height)
    {
        (now, before) = (before, now);
        (columns, rows) = ((width + Side - 1) / Side, (height + Side - 1) / Side);
        if (now.Length != columns * rows)
            now = new ulong[columns * rows];
        Array.Clear(now);
        foreach (ref readonly var batch in list.Batches[list.FirstShown..])
        {
            var look = (ulong)HashCode.Combine(batch.Texture.Serial, batch.Texture.Edits, batch.Clip, batch.Tone);
            for (var quad = batch.First; quad < batch.First + batch.Count; quad++)
                Sum(list.Boxes[quad], Mix(look, list.Vertices.Slice(quad * 4, 4)));
        }

        areas.Clear();
        if (before.Length != now.Length)
            areas.Add(new(0, 0, width, height));
        else
            Compare(new(0, 0, width, height));
        return areas;
    }

    private static ulong Mix(ulong hash, ReadOnlySpan<Vertex> corners)
    {
        foreach (var part in MemoryMarshal.Cast<Vertex, ulong>(corners))
            hash = Mix(hash, part);
        return hash;
    }

    private static ulong Mix(ulong hash, ulong next)
    {
        hash = (hash ^ next) * 0x9E3779B97F4A7C15;
        return hash ^ hash >> 32;
    }

    private void Sum(Rect box, ulong hash)
    {
        var (left, right) = ((int)box.X / Side, Math.Min((int)box.Right / Side, columns - 1));
        var (low, high) = ((int)box.Y / Side, Math.Min((int)box.Top / Side, rows - 1));
        for (var row = low; row <= high; row++)
            foreach (ref var tile in now.AsSpan(row * columns + left, right - left + 1))
                tile = Mix(tile, hash);
    }

    private void Compare(Rect window)
    {
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                var first = column;
                while (column < columns && now[row * columns + column] != before[row * columns + column])
                    column++;
                if (column > first)
                    Add(new Rect(first * Side, row * Side, (column - first) * Side, Side).Cut(window));
            }
    }

    /// <summary>Joins what is near, until nothing is left that overlaps.</summary>
    private void Add(Rect area)
    {
        for (var i = areas.Count - 1; i >= 0; i--)
        {
            var both = areas[i].Around(area);
            if (!areas[i].Overlaps(area) && both.Width * both.Height > areas[i].Width * areas[i].Height + area.Width * area.Height + Slack)
                continue;
            area = both;
            areas.RemoveAt(i);
            i = areas.Count;
        }
        areas.Add(area);
    }
}
