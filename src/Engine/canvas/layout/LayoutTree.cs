using System.Numerics;

namespace Quorvex;

/// <summary>
/// Keeps account of what has to be laid out anew, and does it when somebody reads a size or place, at the latest
/// before the frame is drawn.
/// </summary>
internal static class LayoutTree
{
    private static readonly List<UiNode> Due = [];
    private static bool isSettling;

    /// <summary>The node's content, size or children have changed.</summary>
    public static void Mark(Node? node)
    {
        if (isSettling || node is not UiNode changed || Due.Count > 0 && Due[^1] == changed)
            return;
        Due.Add(changed);
    }

    /// <summary>Measures of all texts have changed.</summary>
    public static void MarkAll()
    {
        foreach (var canvas in Canvas.All)
            Mark(canvas.Node);
    }

    public static void Settle()
    {
        if (isSettling || Due.Count == 0)
            return;
        isSettling = true;
        try
        {
            for (var i = 0; i < Due.Count; i++)
                if (!Due[i].IsDestroyed && Top(Due[i]) is var top && !WasDone(top, i))
                    Arrange(top);
        }
        finally
        {
            Due.Clear();
            isSettling = false;
        }
    }

    /// <summary>The size that a rectangle would like to have in a room of this width.</summary>
    public static Vector2 Wish(UiNode node, float width)
    {
        var (content, given) = (Vector2.Zero, node.Given);
        LayoutSize? fixedSize = null;
        foreach (var component in node.Components)
        {
            if (!component.Enabled)
                continue;
            if (component is LayoutSize own)
                fixedSize = own;
            else if (component is Fit fit)
                given = new(fit.Width ? float.NaN : given.X, fit.Height ? float.NaN : given.Y);
        }
        if (fixedSize is not null)
            given = new(fixedSize.Width >= 0 ? fixedSize.Width : given.X, fixedSize.Height >= 0 ? fixedSize.Height : given.Y);
        if (!float.IsNaN(given.X) && !float.IsNaN(given.Y))
            return given;

        var room = float.IsNaN(given.X) ? width : given.X;
        foreach (var component in node.Components)
            if (component.Enabled && ((component as LayoutGroup)?.Measure(room) ?? (component as Graphic)?.Wish(room)) is { } wish)
                content = Vector2.Max(content, wish);
        return new(float.IsNaN(given.X) ? content.X : given.X, float.IsNaN(given.Y) ? content.Y : given.Y);
    }

    // Whatever lies in rows and columns, or takes the size of its content, changes them too.
    private static UiNode Top(UiNode node)
    {
        while (node.Parent is UiNode parent && (parent.Get<LayoutGroup>() is not null || parent.Get<Fit>() is not null))
            node = parent;
        return node;
    }

    private static bool WasDone(UiNode top, int count)
    {
        for (var i = 0; i < count; i++)
            if (Due[i] == top || Top(Due[i]) == top)
                return true;
        return false;
    }

    private static void Arrange(UiNode node)
    {
        if ((node.Parent as UiNode)?.Get<LayoutGroup>() is null)
            node.TakeSize(Wish(node, node.Parent is UiNode parent ? parent.Size.X : Canvas.RootSize.X));
        ArrangeBelow(node);
    }

    private static void ArrangeBelow(UiNode node)
    {
        var group = node.Get<LayoutGroup>();
        group?.Arrange(node.Size);
        foreach (var child in node.Children)
            if (child is UiNode below)
            {
                if (group is null || !LayoutGroup.Takes(below))
                    below.TakeSize(Wish(below, node.Size.X));
                ArrangeBelow(below);
            }
    }
}
