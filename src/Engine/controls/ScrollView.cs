using System.Numerics;

namespace Quorvex;

/// <summary>
/// Shows a part of its first child, which is dragged, wheeled or moved by code. What is larger than the view hangs from its
/// upper left corner.
/// </summary>
public sealed class ScrollView : Graphic, IBeginDrag, IDrag, IEndDrag, IWheel
{
    private const float SoftEdge = 40, LeastGlide = 200, WheelStep = 150, WheelTime = 0.07f, EdgeTime = 0.09f;

    /// <summary>What is left of the speed after a second of gliding.</summary>
    private const float Glide = 0.12f;

    private Vector2 offset, speed, target, home;
    private Vector2 drawn; // by the finger since the last frame: gives the speed at which it lets go
    private Vector2 toldOffset, toldRange;
    private UiNode? placed;
    private float smoothTime;

    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    /// <summary>1 shows the top, 0 the foot.</summary>
    public float Position
    {
        get => Range.Y > 0 ? 1 - offset.Y / Range.Y : 1;
        set => Jump(offset with { Y = (1 - value) * Range.Y });
    }

    /// <summary>0 shows the left end, 1 the right.</summary>
    public float Across
    {
        get => Range.X > 0 ? offset.X / Range.X : 0;
        set => Jump(offset with { X = value * Range.X });
    }

    /// <summary>The content has moved, or its size has changed.</summary>
    public Signal Changed { get; } = new();

    public bool IsDragging { get; private set; }

    internal override bool Cuts => true;

    /// <summary>On its way to where <see cref="Show"/> or <see cref="Align"/> has sent it.</summary>
    public bool IsAnimating { get; private set; }

    /// <summary>Moves as little as brings a rectangle into view.</summary>
    /// <param name="rectangle">Something in the content.</param>
    /// <param name="margin">Room to leave at its sides, and above and below it.</param>
    /// <param name="smoothTime">About the seconds that it takes; 0 moves at once.</param>
    public void Show(UiNode rectangle, Vector2 margin = default, float smoothTime = 0)
    {
        var (view, box) = (Rectangle.LocalRect, BoxOf(rectangle));
        box = new(box.X - margin.X, box.Y - margin.Y, box.Width + 2 * margin.X, box.Height + 2 * margin.Y);
        // What is larger than the view shows its upper left part.
        var right = box.X < view.X || box.Width > view.Width ? box.X - view.X : MathF.Max(0, box.Right - view.Right);
        var down = box.Top > view.Top || box.Height > view.Height ? view.Top - box.Top : MathF.Max(0, view.Y - box.Y);
        MoveTo(offset + new Vector2(right, down), smoothTime);
    }

    /// <summary>Brings a point of a rectangle to a point of the view, as far as the content reaches.</summary>
    /// <param name="rectangle">Something in the content.</param>
    /// <param name="ownPoint">Fractions of the rectangle, from its bottom left.</param>
    /// <param name="viewPoint">Fractions of the view, from its bottom left.</param>
    /// <param name="smoothTime">About the seconds that it takes; 0 moves at once.</param>
    public void Align(UiNode rectangle, Vector2 ownPoint, Vector2 viewPoint, float smoothTime = 0)
    {
        var (view, box) = (Rectangle.LocalRect, BoxOf(rectangle));
        var way = new Vector2(box.X, box.Y) + box.Size * ownPoint - new Vector2(view.X, view.Y) - view.Size * viewPoint;
        MoveTo(offset + way * new Vector2(1, -1), smoothTime);
    }

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (DragWay.HandsOn(this, pointer, Horizontal, Vertical))
            return;
        Halt();
        IsDragging = true;
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!IsDragging) // taken over from another
            Halt();
        IsDragging = true;
        var way = DragWay.In(Rectangle, pointer) * new Vector2(Horizontal ? -1 : 0, Vertical ? 1 : 0);
        // The further beyond the end, the harder it pulls back.
        var (beyond, view) = (offset - Clamp(offset), Rectangle.Size);
        for (var axis = 0; axis < 2; axis++)
            if (beyond[axis] * way[axis] > 0)
                way[axis] *= 0.5f * MathF.Max(0, 1 - 2 * MathF.Abs(beyond[axis]) / MathF.Max(1, view[axis]));
        offset += way;
        drawn += way;
        Place();
    }

    public void OnEndDrag(PointerEvent pointer) => IsDragging = false;

    void IWheel.OnWheel(float notches)
    {
        var step = notches * WheelStep * (Vertical ? new Vector2(0, -1) : new Vector2(-1, 0));
        MoveTo((smoothTime == WheelTime && IsAnimating ? target : offset) + step, WheelTime);
    }

    /// <summary>Stops where it is.</summary>
    internal void Halt()
    {
        speed = drawn = Vector2.Zero;
        IsAnimating = false;
        Stops++;
    }

    /// <summary>A strip that only moves sideways leaves the wheel to the page that it stands on.</summary>
    internal bool TakesWheel => Vertical || Node.Parent?.GetAbove<ScrollView>() is not { Vertical: true, Range.Y: > 0 };

    /// <summary>Still in motion from a drag. A tap then only stops it.</summary>
    internal bool IsGliding => !IsAnimating && !IsDragging && speed.LengthSquared() > LeastGlide * LeastGlide;

    /// <summary>How much of the content lies beyond the left, upper, right and lower edge, as far as it makes the edge softer.</summary>
    internal Vector4 Hidden
    {
        get
        {
            var rest = Range - offset;
            return Vector4.Clamp(new(offset, rest.X, rest.Y), Vector4.Zero, new(SoftEdge));
        }
    }

    /// <summary>How often it has been stopped, by whatever.</summary>
    internal int Stops { get; private set; }

    /// <summary>How far the content has moved left and up.</summary>
    internal Vector2 Offset => offset;

    /// <summary>Moves the content without stopping what is under way: the content itself has changed by as much.</summary>
    internal void Shift(Vector2 way)
    {
        var wasBeyond = IsBeyond;
        offset += way;
        target += way;
        // What pulled it back to the edge would carry it on from there.
        if (wasBeyond && !IsBeyond)
            speed = Vector2.Zero;
        Place();
    }

    /// <summary>Glides to an offset, as far as the content reaches.</summary>
    internal void MoveTo(Vector2 place, float time)
    {
        place = Clamp(place);
        if (time <= 0 || Vector2.DistanceSquared(place, offset) < 0.25f)
        {
            Jump(place);
            return;
        }
        (target, smoothTime, IsAnimating) = (place, time, true);
    }

    protected internal override void Draw(Painter painter, Rect box)
    {
    }

    protected override void OnStart() => Place();

    protected override void OnDeactivated()
    {
        Halt();
        IsDragging = false;
        offset = Clamp(offset);
    }

    private protected override void OnAnimate()
    {
        var seconds = (float)Math.Min(Clock.RealDelta, 0.1);
        if (seconds > 0)
            Move(seconds);
        Place();
        var range = Range;
        if (offset == toldOffset && range == toldRange)
            return;
        (toldOffset, toldRange) = (offset, range);
        Changed.Raise();
    }

    private void Move(float seconds)
    {
        if (IsDragging)
        {
            speed = Vector2.Lerp(speed, drawn / seconds, MathF.Min(1, seconds * 20));
            drawn = Vector2.Zero;
            return;
        }
        if (!IsAnimating && speed == Vector2.Zero && offset == Clamp(offset))
            return;
        if (IsAnimating)
        {
            target = Clamp(target);
            (offset.X, offset.Y) = (
                Motion.SmoothDamp(offset.X, target.X, ref speed.X, smoothTime, seconds),
                Motion.SmoothDamp(offset.Y, target.Y, ref speed.Y, smoothTime, seconds));
            if (Vector2.DistanceSquared(offset, target) > 0.25f)
                return;
            offset = target;
            Halt();
            return;
        }
        var end = Clamp(offset);
        for (var axis = 0; axis < 2; axis++)
        {
            if (offset[axis] != end[axis])
            {
                var pulled = speed[axis];
                offset[axis] = Motion.SmoothDamp(offset[axis], end[axis], ref pulled, EdgeTime, seconds);
                speed[axis] = pulled;
                if (MathF.Abs(offset[axis] - end[axis]) < 0.5f && MathF.Abs(pulled) < 50)
                    (offset[axis], speed[axis]) = (end[axis], 0);
                continue;
            }
            speed[axis] *= MathF.Pow(Glide, seconds);
            if (MathF.Abs(speed[axis]) < 15)
                speed[axis] = 0;
            offset[axis] += speed[axis] * seconds;
        }
    }

    private UiNode? Content => Node.Children.Count > 0 ? Node.Children[0] as UiNode : null;

    /// <summary>How much of the content lies outside the view.</summary>
    private Vector2 Range
    {
        get
        {
            if (Content is not { } content)
                return default;
            Hang(content);
            var outside = Vector2.Max(Vector2.Zero, content.Size + new Vector2(home.X, -home.Y) - Rectangle.Size);
            return new(Horizontal ? outside.X : 0, Vertical ? outside.Y : 0);
        }
    }

    private bool IsBeyond => Vector2.DistanceSquared(offset, Clamp(offset)) > 0.25f;

    private Vector2 Clamp(Vector2 place) => Vector2.Clamp(place, Vector2.Zero, Range);

    private void Jump(Vector2 place)
    {
        Halt();
        offset = place;
        Place();
    }

    private void Place()
    {
        if (Content is not { } content)
            return;
        Hang(content);
        var place = home + offset * new Vector2(-1, 1);
        if (content.Position is var now && (now.X != place.X || now.Y != place.Y))
            content.Position = new(place, now.Z);
    }

    /// <summary>Fixes the content to the corner that it begins at, so that it grows away from there.</summary>
    private void Hang(UiNode content)
    {
        if (placed == content)
            return;
        placed = content;
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (Corner(content.AnchorMin), Corner(content.AnchorMax), Corner(content.Pivot));
        home = new(content.Position.X, content.Position.Y);

        Vector2 Corner(Vector2 point) => new(Horizontal ? 0 : point.X, Vertical ? 1 : point.Y);
    }

    /// <summary>The upright box of something in the content, in the view's units.</summary>
    private Rect BoxOf(UiNode rectangle)
    {
        var box = rectangle.WorldRect;
        if (!Rectangle.FromScreen(new(box.X, box.Y), out var from) || !Rectangle.FromScreen(new(box.Right, box.Top), out var to))
            return Rectangle.LocalRect;
        return new(from.X, from.Y, to.X - from.X, to.Y - from.Y);
    }
}
