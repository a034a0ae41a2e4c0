using System.Numerics;

namespace Quorvex;

/// <summary>
/// A node with a rectangle. Its anchors are fractions of the parent's rectangle; where they lie apart it grows with the
/// parent. Reading a size or place first finishes the layout that is due.
/// </summary>
public class UiNode : Node
{
    private Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), size;
    private Vector3 offset;
    private List<UiNode> due = [];
    private UiNode? dueOwner;

    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    /// <summary>The fraction of the rectangle that it is placed, turned and scaled by.</summary>
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>Where the pivot lies, counted from the anchors.</summary>
    public Vector3 Position
    {
        get
        {
            LayoutTree.Settle(this);
            return offset;
        }
        set => offset = value;
    }

    /// <summary>Width and height in canvas units. Once set, the content no longer decides.</summary>
    public Vector2 Size
    {
        get
        {
            LayoutTree.Settle(this);
            return SizeIn(ParentSize);
        }
        set
        {
            Given = value;
            var added = value - ParentSize * (anchorMax - anchorMin);
            if (added == size)
                return;
            size = added;
            LayoutTree.Mark(this);
        }
    }

    /// <summary>The rectangle around the pivot.</summary>
    public Rect LocalRect
    {
        get
        {
            var now = Size;
            return new(-pivot.X * now.X, -pivot.Y * now.Y, now.X, now.Y);
        }
    }

    /// <summary>The window pixels that the rectangle covers; a turned one is boxed.</summary>
    public Rect WorldRect => LocalRect.Transform(Flatten(ToWorld));

    /// <summary>Whether a window pixel lies in the rectangle.</summary>
    public bool Contains(Vector2 pixel) => FromScreen(pixel, out var local) && LocalRect.Contains(local);

    /// <summary>Turns a window pixel into a point in own units around the pivot; false when the node is seen from its edge.</summary>
    public bool FromScreen(Vector2 pixel, out Vector2 local)
    {
        local = default;
        if (!Matrix3x2.Invert(Flatten(ToWorld), out var toNode))
            return false;
        local = Vector2.Transform(pixel, toNode);
        return true;
    }

    /// <summary>From the parent's pivot to this one's.</summary>
    public override Vector3 LocalPosition
    {
        get
        {
            LayoutTree.Settle(this);
            return PlaceIn(ParentSize, ParentPivot);
        }
        set => offset += value - PlaceIn(ParentSize, ParentPivot);
    }

    /// <summary>
    /// Puts the rectangle to the named side of its parent's: a word for the height (top, center, bottom, fill) and one
    /// for the width (left, center, right, fill); one word alone means both where it can. False when it is none.
    /// </summary>
    /// <param name="at">The words.</param>
    /// <param name="given">Width and height; not a number where the content decides.</param>
    /// <param name="margin">Left, top, right and bottom distance on the sides that are filled.</param>
    public bool Place(string at, Vector2 given, Vector4 margin = default)
    {
        var words = at.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words is [var single])
            words = single is "left" or "right" ? ["center", single] : single is "top" or "bottom" ? [single, "center"] : [single, single];
        if (words is not [var down, var across] || Side(across, "left", "right") is not { } x || Side(down, "bottom", "top") is not { } y)
            return false;

        (anchorMin, anchorMax) = (new(x < 0 ? 0 : x, y < 0 ? 0 : y), new(x < 0 ? 1 : x, y < 0 ? 1 : y));
        pivot = new(x < 0 ? 0.5f : x, y < 0 ? 0.5f : y);
        Given = new(x < 0 ? float.NaN : given.X, y < 0 ? float.NaN : given.Y);
        size = new(x < 0 ? -margin.X - margin.Z : Known(given.X), y < 0 ? -margin.Y - margin.W : Known(given.Y));
        offset = new(x < 0 ? (margin.X - margin.Z) / 2 : 0, y < 0 ? (margin.W - margin.Y) / 2 : 0, offset.Z);
        LayoutTree.Mark(this);
        return true;

        static float? Side(string word, string low, string high) =>
            word == low ? 0 : word == high ? 1 : word == "center" ? 0.5f : word == "fill" ? -1 : null;
        static float Known(float length) => float.IsNaN(length) ? 0 : length;
    }

    /// <summary>From own units to window pixels, or to the world where the canvas lies there.</summary>
    public override Matrix4x4 ToWorld
    {
        get
        {
            LayoutTree.Settle(this);
            var matrix = ToParent(ParentSize, ParentPivot);
            return Parent is null ? matrix : matrix * Parent.ToWorld;
        }
    }

    public override void SetParent(Node? parent, bool keepWorld = false)
    {
        var before = keepWorld ? Size : default;
        base.SetParent(parent, keepWorld);
        if (keepWorld)
            size = before - ParentSize * (anchorMax - anchorMin);
    }

    /// <summary>The size that was set; not a number where the content decides.</summary>
    internal Vector2 Given { get; private set; } = new(float.NaN);

    /// <summary>In a root: what has changed in its tree since the last layout.</summary>
    internal List<UiNode> Due
    {
        get
        {
            if (dueOwner != this) // a copy begins with its source's fields
                (due, dueOwner) = ([], this);
            return due;
        }
    }

    /// <summary>Pixels in a unit, for the root of a canvas.</summary>
    internal float RootScale { get; set; } = 1;

    internal Vector2 SizeIn(Vector2 parentSize) => parentSize * (anchorMax - anchorMin) + size;

    internal Matrix4x4 ToParent(Vector2 parentSize, Vector2 parentPivot)
    {
        var matrix = Matrix4x4.CreateScale(LocalScale);
        if (!LocalRotation.IsIdentity)
            matrix *= Matrix4x4.CreateFromQuaternion(LocalRotation);
        matrix.Translation = PlaceIn(parentSize, parentPivot);
        return RootScale == 1 ? matrix : matrix * Matrix4x4.CreateScale(RootScale);
    }

    /// <summary>Takes the content's size where nothing else decides.</summary>
    internal void TakeSize(Vector2 wish) =>
        size = new(anchorMin.X == anchorMax.X ? wish.X : size.X, anchorMin.Y == anchorMax.Y ? wish.Y : size.Y);

    /// <summary>Takes a place in the parent's rectangle, counted from its bottom left, that a layout has worked out.</summary>
    internal void TakePlace(Rect box)
    {
        anchorMin = anchorMax = Vector2.Zero;
        size = box.Size;
        offset = new(box.X + pivot.X * box.Width, box.Y + pivot.Y * box.Height, offset.Z);
    }

    /// <summary>Drops the depth: canvases are seen straight from the front.</summary>
    internal static Matrix3x2 Flatten(in Matrix4x4 m) => new(m.M11, m.M12, m.M21, m.M22, m.M41, m.M42);

    protected internal override void OnLayoutChanged() => LayoutTree.Mark(this);

    private Vector2 ParentSize => Parent is UiNode parent ? parent.SizeIn(parent.ParentSize) : Parent is null ? Canvas.RootSize : Vector2.Zero;

    private Vector2 ParentPivot => (Parent as UiNode)?.pivot ?? Vector2.Zero;

    private Vector3 PlaceIn(Vector2 parentSize, Vector2 parentPivot) =>
        new Vector3(parentSize * (anchorMin + (anchorMax - anchorMin) * pivot - parentPivot), 0) + offset;

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        LayoutTree.Mark(this);
    }
}
