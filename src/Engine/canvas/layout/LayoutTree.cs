using System.Numerics;

namespace Quorvex;

/// <summary>
/// Lays out anew what has changed, when somebody reads a size or place in the same tree, at the latest before the frame is
/// drawn. Trees that nobody looks at, such as templates, cost nothing.
/// </summary>
internal static class LayoutTree
{
    private static readonly HashSet<UiNode> Done = [];
    private static bool isSettling;

    /// <summary>The node's content, size or children have changed.</summary>
    public static void Mark(Node? node)
    {
        if (isSettling || node is not UiNode changed)
            return;
        var due = Root(changed).Due;
        if (due.Count == 0 || due[^1] != changed)
            due.Add(changed);
    }

    /// <summary>Measures of all texts have changed.</summary>
    public static void MarkAll()
    {
        foreach (var canvas in Canvas.All)
            Mark(canvas.Node);
    }

    /// <summary>Finishes all that is shown.</summary>
    public static void Settle()
    {
        foreach (var canvas in Canvas.All)
            if (canvas.Node is UiNode node)
                Settle(node);
    }

    /// <summary>Finishes the tree that a node stands in.</summary>
    public static void Settle(UiNode node)
    {
        if (isSettling || Root(node) is not { Due: { Count: > 0 } due } root)
            return;
        isSettling = true;
        try
        {
            for (var i = due.Count - 1; i >= 0; i--) // outer nodes are mostly marked last, and bring the inner ones along
                if (!due[i].IsDestroyed && Root(due[i]) == root && Top(due[i]) is var top && !WasDone(top))
                {
                    Arrange(top);
                    Done.Add(top);
                }
        }
        finally
        {
            due.Clear();
            Done.Clear();
            isSettling = false;
        }
    }

    /// <summary>Lays nothing out meanwhile: what is half made would take places that it does not leave again.</summary>
    public static void Wait(Action make)
    {
        var before = isSettling;
        isSettling = true;
        try
        {
            make();
        }
        finally
        {
            isSettling = before;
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

    private static UiNode Root(UiNode node)
    {
        while (node.Parent is UiNode parent)
            node = parent;
        return node;
    }

    private static bool WasDone(UiNode top)
    {
        for (var node = top; node is not null; node = node.Parent as UiNode)
            if (Done.Contains(node))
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
