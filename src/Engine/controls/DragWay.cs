using System.Numerics;

namespace Quorvex;

/// <summary>What scroll views and pagers ask of a drag.</summary>
internal static class DragWay
{
    /// <summary>The drag's last step in a node's own units.</summary>
    public static Vector2 In(UiNode node, PointerEvent pointer) =>
        node.FromScreen(pointer.Position, out var now) && node.FromScreen(pointer.Position - pointer.Delta, out var before) ? now - before : default;

    /// <summary>
    /// Gives a drag that goes the other way to the scroll view or pager around this one, so that a page can be swiped
    /// wherever the finger lands.
    /// </summary>
    public static bool HandsOn(Graphic from, PointerEvent pointer, bool horizontal, bool vertical)
    {
        var way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        var isAcross = way.X > way.Y;
        if (isAcross ? horizontal : vertical)
            return false;
        for (var node = from.Node.Parent; node is not null; node = node.Parent)
            foreach (var component in node.Components)
                if (component.IsActive && Takes(component, isAcross))
                {
                    pointer.Dragged = node;
                    ((IBeginDrag)component).OnBeginDrag(pointer);
                    return true;
                }
        return false;
    }

    private static bool Takes(Component component, bool isAcross) => component switch
    {
        ScrollView view => isAcross ? view.Horizontal : view.Vertical,
        Pager pager => isAcross && pager.Interactive,
        _ => false,
    };
}
