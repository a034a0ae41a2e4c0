using System.Numerics;

namespace Quorvex;

/// <summary>Children side by side, from left to right.</summary>
public sealed class Row() : Stack(0);

/// <summary>Children below each other, from top to foot.</summary>
public sealed class Column() : Stack(1);

/// <param name="along">The direction in which the children follow each other: 0 is to the right, 1 down.</param>
public abstract class Stack(int along) : LayoutGroup
{
    private readonly int across = 1 - along;

    protected internal override Vector2 Measure(float width)
    {
        var (size, count) = (Vector2.Zero, 0);
        foreach (var child in Node.Children)
        {
            if (!Takes(child))
                continue;
            var wish = LayoutTree.Wish((UiNode)child, width - Border.X);
            size[along] += wish[along] + (count++ > 0 ? Gap : 0);
            size[across] = MathF.Max(size[across], wish[across]);
        }
        return size + Border;
    }

    protected internal override void Arrange(Vector2 size)
    {
        var room = size - Border;
        var rest = room[along] - (Measure(size.X) - Border)[along];
        var (grow, count) = (0f, 0);
        foreach (var child in Node.Children)
            if (Takes(child))
            {
                grow += child.Get<LayoutSize>()?.Grow ?? 0;
                count++;
            }
        var sharesAll = grow == 0 && Stretch.HasFlag(along == 0 ? Stretch.Width : Stretch.Height);
        var at = grow > 0 || sharesAll ? 0 : rest * (along == 0 ? Align.Across() : Align.Down());

        foreach (var child in Node.Children)
        {
            if (!Takes(child))
                continue;
            var box = LayoutTree.Wish((UiNode)child, room.X);
            if (rest > 0)
                box[along] += sharesAll ? rest / count : grow > 0 ? rest * (child.Get<LayoutSize>()?.Grow ?? 0) / grow : 0;
            if (Stretch.HasFlag(across == 0 ? Stretch.Width : Stretch.Height))
                box[across] = room[across];
            var aside = (room - box)[across] * (across == 0 ? Align.Across() : Align.Down());
            var (x, down) = along == 0 ? (at, aside) : (aside, at);
            Put(child, new(Padding.X + x, size.Y - Padding.Y - down - box.Y, box.X, box.Y), size.X);
            at += box[along] + Gap;
        }
    }
}
