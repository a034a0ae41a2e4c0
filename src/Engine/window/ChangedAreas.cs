using System.Numerics;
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

    /// <summary>The share of the window from which on all of it is drawn.</summary>
    private const float Most = .6f;

    private readonly List<Rect> areas = [];
    private ulong[] now = [], before = [];
    private int columns, rows;
    private ulong? lastBehind;
    private Rect window;

    /// <summary>Begins a frame, of which nothing is known yet.</summary>
    public void Begin(int width, int height)
    {
        (now, before) = (before, now);
        (columns, rows) = ((width + Side - 1) / Side, (height + Side - 1) / Side);
        window = new(0, 0, width, height);
        if (now.Length != columns * rows)
            now = new ulong[columns * rows];
        Array.Clear(now);
    }

    /// <summary>Something that is seen inside the box. Two that look alike have the same sum.</summary>
    public void Add(Rect box, ulong sum)
    {
        box = box.Cut(window);
        if (box.Width <= 0 || box.Height <= 0)
            return;
        var (left, right) = ((int)box.X / Side, Math.Min((int)box.Right / Side, columns - 1));
        var (low, high) = ((int)box.Y / Side, Math.Min((int)box.Top / Side, rows - 1));
        for (var row = low; row <= high; row++)
            foreach (ref var tile in now.AsSpan(row * columns + left, right - left + 1))
                tile = Mix(tile, sum);
    }

    /// <param name="list">What canvases show.</param>
    /// <param name="toClip">Where they stand in the world; null where their pixels are those of the window.</param>
    public void Add(DrawList list, in Matrix4x4? toClip = null)
    {
        var place = toClip is { } matrix ? (ulong)matrix.GetHashCode() : 0;
        foreach (ref readonly var batch in list.Batches[list.FirstShown..])
        {
            var look = (ulong)HashCode.Combine(batch.Texture.Serial, batch.Texture.Edits, batch.Clip, batch.Tone) ^ place;
            for (var quad = batch.First; quad < batch.First + batch.Count; quad++)
            {
                var corners = list.Vertices.Slice(quad * 4, 4);
                Add(toClip is null ? list.Boxes[quad] : BoxOf(corners, toClip.Value), Sum(look, corners));
            }
        }
    }

    /// <param name="behind">Tells what lies behind all that was added. When that changes, everything does.</param>
    /// <returns>Areas of whole pixels that do not overlap.</returns>
    public List<Rect> End(ulong behind = 0)
    {
        areas.Clear();
        if (before.Length != now.Length || behind != lastBehind)
            areas.Add(window);
        else
            Compare();
        lastBehind = behind;

        var changed = 0f;
        foreach (var area in areas)
            changed += area.Width * area.Height;
        IsMost = changed > Most * window.Width * window.Height;
        return areas;
    }

    /// <summary>So much has changed that it is cheaper to draw everything.</summary>
    public bool IsMost { get; private set; }

    /// <summary>After a frame that was drawn without it, everything counts as changed.</summary>
    public void Forget() => lastBehind = null;

    /// <summary>Of plain values, which have a length of some times eight bytes.</summary>
    public static ulong Sum<T>(ulong look, ReadOnlySpan<T> values) where T : unmanaged
    {
        foreach (var part in MemoryMarshal.Cast<T, ulong>(values))
            look = Mix(look, part);
        return look;
    }

    private static ulong Mix(ulong hash, ulong next)
    {
        hash = (hash ^ next) * 0x9E3779B97F4A7C15;
        return hash ^ hash >> 32;
    }

    private Rect BoxOf(ReadOnlySpan<Vertex> corners, in Matrix4x4 toClip)
    {
        Vector2 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (ref readonly var corner in corners)
        {
            var clip = Vector4.Transform(new Vector4(corner.X, corner.Y, 0, 1), toClip);
            if (clip.W <= 0)
                return window;
            var pixel = (new Vector2(clip.X, clip.Y) / clip.W + Vector2.One) / 2 * window.Size;
            (low, high) = (Vector2.Min(low, pixel), Vector2.Max(high, pixel));
        }
        return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    private void Compare()
    {
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                var first = column;
                while (column < columns && now[row * columns + column] != before[row * columns + column])
                    column++;
                if (column > first)
                    Join(new Rect(first * Side, row * Side, (column - first) * Side, Side).Cut(window));
            }
    }

    /// <summary>Joins what is near, until nothing is left that overlaps.</summary>
    private void Join(Rect area)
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
