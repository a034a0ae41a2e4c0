using System.Numerics;

namespace Quorvex;

/// <summary>What children do with room that is left.</summary>
[Flags]
public enum Stretch { None, Width, Height, Both }

/// <summary>Places the children of its node. Those that are off or say <see cref="LayoutSize.Ignore"/> take no room.</summary>
public abstract class LayoutGroup : Component
{
    private Vector4 padding;
    private float gap;
    private Align align = Align.TopLeft;
    private Stretch stretch;
    private bool fromRight;

    /// <summary>Left, top, right and bottom distance from the node's edge.</summary>
    public Vector4 Padding { get => padding; set => Set(ref padding, value); }

    /// <summary>Distance between neighbours.</summary>
    public float Gap { get => gap; set => Set(ref gap, value); }
    public Align Align { get => align; set => Set(ref align, value); }
    public Stretch Stretch { get => stretch; set => Set(ref stretch, value); }

    /// <summary>All as in a mirror, for languages that are read so.</summary>
    public bool FromRight { get => fromRight; set => Set(ref fromRight, value); }

    /// <summary>Lays the children out at once.</summary>
    public void Rebuild()
    {
        LayoutTree.Mark(Node);
        LayoutTree.Settle();
    }

    /// <summary>The size that the children need in a room of this width.</summary>
    protected internal abstract Vector2 Measure(float width);

    /// <summary>Places the children in a rectangle of this size.</summary>
    protected internal abstract void Arrange(Vector2 size);

    internal static bool Takes(Node child) => child is UiNode && child.Active && child.Get<LayoutSize>() is not { Ignore: true, Enabled: true };

    protected Vector2 Border => new(padding.X + padding.Z, padding.Y + padding.W);

    /// <param name="child">One that takes room.</param>
    /// <param name="place">Where it stands when read from the left.</param>
    /// <param name="width">The whole room, with its border.</param>
    protected void Put(Node child, Rect place, float width) =>
        ((UiNode)child).TakePlace(fromRight ? new(width - place.X - place.Width, place.Y, place.Width, place.Height) : place);

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        LayoutTree.Mark(Node);
    }
}
