using System.Numerics;

namespace Quorvex;

/// <summary>
/// What it holds stays in view while that beside it is scrolled, as far as its own rectangle reaches. Where that is no higher than
/// the content, it scrolls along.
/// </summary>
public sealed class Pinned : LayoutGroup
{
    private ScrollView? view;
    private float hidden; // of the rectangle, above the view

    protected internal override Vector2 Measure(float width)
    {
        var size = Vector2.Zero;
        foreach (var child in Node.Children)
            if (Takes(child))
                size = Vector2.Max(size, LayoutTree.Wish((UiNode)child, width));
        return size;
    }

    protected internal override void Arrange(Vector2 size)
    {
        foreach (var child in Node.Children)
            if (Takes(child))
            {
                var height = LayoutTree.Wish((UiNode)child, size.X).Y;
                Put(child, new(0, size.Y - Math.Clamp(hidden, 0, MathF.Max(0, size.Y - height)) - height, size.X, height), size.X);
            }
    }

    protected override void OnActivated() => view = Node.GetAbove<ScrollView>();

    private protected override void OnAnimate()
    {
        if (view is null || Node is not UiNode own || own.WorldRect is not { Height: > 0 } box)
            return;
        var now = (box.Top - view.Rectangle.WorldRect.Top) * own.Size.Y / box.Height;
        if (now == hidden)
            return;
        hidden = now;
        Arrange(own.Size);
    }
}
