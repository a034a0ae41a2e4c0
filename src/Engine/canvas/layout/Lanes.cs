using System.Numerics;

namespace Quorvex;

/// <summary>
/// Children below each other, in as many lanes as there is room for: a column in a tall window, several side by side in a wide one.
/// Each child goes into the lane that is the shortest so far.
/// </summary>
public sealed class Lanes : LayoutGroup
{
    private const int Limit = 8;

    private float lane = Canvas.Reference.X;
    private int most = 2;

    /// <summary>Width of a lane. One alone is narrower where there is less room.</summary>
    public float Lane { get => lane; set => Set(ref lane, value); }

    /// <summary>There are never more lanes, whatever the room, and never more than children.</summary>
    public int Most { get => most; set => Set(ref most, Math.Clamp(value, 1, Limit)); }

    protected internal override Vector2 Measure(float width)
    {
        var count = Count(width);
        Span<float> ends = stackalloc float[count];
        ends.Clear();
        foreach (var child in Node.Children)
            if (Takes(child))
                Add(child, ends, width, out _);
        var highest = 0f;
        foreach (var end in ends)
            highest = MathF.Max(highest, end - Gap);
        return Border + new Vector2(All(count, width), highest);
    }

    protected internal override void Arrange(Vector2 size)
    {
        var count = Count(size.X);
        Span<float> ends = stackalloc float[count], grow = stackalloc float[count], taken = stackalloc float[count], tops = stackalloc float[count];
        ends.Clear();
        grow.Clear();
        taken.Clear();
        tops.Clear();
        foreach (var child in Node.Children)
            if (Takes(child))
                grow[Add(child, ends, size.X, out _)] += child.Get<LayoutSize>()?.Grow ?? 0;

        var room = size - Border;
        var left = Padding.X + (room.X - All(count, size.X)) * Align.Across();
        foreach (var child in Node.Children)
        {
            if (!Takes(child))
                continue;
            var at = Add(child, taken, size.X, out var height);
            if (child.Get<LayoutSize>() is { Grow: > 0 } own)
                height += MathF.Max(0, room.Y - ends[at] + Gap) * own.Grow / grow[at];
            Put(child, new(left + at * lane, size.Y - Padding.Y - tops[at] - height, Width(at, count, size.X), height), size.X);
            tops[at] += height + Gap;
        }
    }

    /// <summary>So many there is room for.</summary>
    private int Fitting(float width) => Math.Clamp((int)((width - Border.X + 0.01f) / lane), 1, most);

    private int Count(float width)
    {
        var children = 0;
        foreach (var child in Node.Children)
            if (Takes(child))
                children++;
        return Math.Clamp(children, 1, Fitting(width));
    }

    /// <summary>Puts a child at the end of the shortest lane, and tells which that is.</summary>
    private int Add(Node child, Span<float> ends, float width, out float height)
    {
        var at = 0;
        for (var i = 1; i < ends.Length; i++)
            if (ends[i] < ends[at])
                at = i;
        height = LayoutTree.Wish((UiNode)child, Width(at, ends.Length, width)).Y;
        ends[at] += height + Gap;
        return at;
    }

    /// <summary>With <see cref="Stretch.Width"/> the last also takes the room of those that are missing, where there is any for a second.</summary>
    private float Width(int at, int count, float width)
    {
        var room = width - Border.X;
        return at < count - 1 || Fitting(width) == 1 || !Stretch.HasFlag(Stretch.Width) ? MathF.Min(lane, room)
            : MathF.Min(room - at * lane, (most - at) * lane);
    }

    /// <summary>Width of all lanes together.</summary>
    private float All(int count, float width) => (count - 1) * lane + Width(count - 1, count, width);
}
