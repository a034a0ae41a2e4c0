using System.Numerics;

namespace Quorvex;

/// <summary>Children side by side, as words in a text: the one that finds no room begins the next line.</summary>
public sealed class Flow : LayoutGroup
{
    private float aside;

    /// <summary>Distance between neighbours; <see cref="LayoutGroup.Gap"/> is that between lines.</summary>
    public float Aside { get => aside; set => Set(ref aside, value); }

    protected internal override Vector2 Measure(float width) => Lay(width, height: null);

    protected internal override void Arrange(Vector2 size) => Lay(size.X, size.Y);

    /// <summary>Places the children where the height is known, and tells how much room they take.</summary>
    private Vector2 Lay(float width, float? height)
    {
        var (at, end) = (Vector2.Zero, Vector2.Zero); // from the upper left corner
        foreach (var child in Node.Children)
        {
            if (!Takes(child))
                continue;
            var box = LayoutTree.Wish((UiNode)child, width - Border.X);
            if (at.X > 0 && at.X + box.X > width - Border.X + 0.01f)
                at = new(0, end.Y + Gap);
            if (height is { } full)
                Put(child, new(Padding.X + at.X, full - Padding.Y - at.Y - box.Y, box.X, box.Y), width);
            end = Vector2.Max(end, at + box);
            at.X += box.X + aside;
        }
        return end + Border;
    }
}
