using System.Numerics;

namespace Quorvex;

/// <summary>Turns what the pointer does into events for the components under it.</summary>
internal sealed class Pointer
{
    /// <summary>Pixels that a finger may tremble before a press becomes a drag.</summary>
    private const float DragStart = 10;

    /// <summary>Seconds within which two presses at one place are a double click.</summary>
    internal const double DoubleClick = 0.35;

    private readonly List<Component> takers = [];
    private PointerEvent? press;
    private Node? pressedOn;
    private Control? hovered;
    private Vector2 last, window;
    private bool wasDragged, hasCaught, hasMoved;
    private (Node? Taker, Vector2 Place, double Time) lastClick;

    public void Handle(RawInput input)
    {
        if (window != Canvas.Window)
            (window, last) = (Canvas.Window, input.Pointer); // a drag goes on from where it lies in the new one
        hasMoved |= input.Pointer != last || input.IsDown;
        if (!hasMoved)
            return;
        var hit = CanvasView.Hit(input.Pointer)?.Node;
        Hover(hit);
        if (press is not null)
        {
            (press.Position, press.Delta, press.Hit) = (input.Pointer, input.Pointer - last, hit);
            if (press.Delta != Vector2.Zero)
                Move(press);
            if (!input.IsDown)
                Release(press);
        }
        else if (input.IsDown)
            Press(new PointerEvent { Position = input.Pointer, PressPosition = input.Pointer, Hit = hit });
        last = input.Pointer;
        if (input.Wheel != 0 && Taker<IWheel>(hit) is { } turned)
            Tell<IWheel, float>(turned, input.Wheel, static (taker, notches) => taker.OnWheel(notches));
    }

    private void Press(PointerEvent pointer)
    {
        (press, pressedOn, wasDragged) = (pointer, pointer.Hit, false);
        TextInput.Focused?.EndUnlessHit(pointer.Hit);
        // A finger stops what it lands on, and means nothing else by it.
        var moving = Taker<ScrollView>(pointer.Hit)?.Get<ScrollView>();
        hasCaught = moving is { IsGliding: true };
        moving?.Halt();
        var pressed = Taker<IPointerDown>(pointer.Hit, pointer.Position);
        var taker = pressed ?? Taker<IPointerClick>(pointer.Hit, pointer.Position);
        if (IsLeftOver(pointer, taker))
            return;
        pointer.Pressed = taker;
        if (pressed is not null)
            Tell<IPointerDown, PointerEvent>(pressed, pointer, static (taker, pointer) => taker.OnPointerDown(pointer));
    }

    /// <summary>The second half of a double click on something that has gone means nothing to what has come in its place.</summary>
    private bool IsLeftOver(PointerEvent pointer, Node? taker) =>
        lastClick.Taker is not null && lastClick.Taker != taker && Clock.Real - lastClick.Time < DoubleClick &&
        Vector2.Distance(lastClick.Place, pointer.Position) <= DragStart;

    private void Move(PointerEvent pointer)
    {
        if (!wasDragged && pointer.Dragged is null && Vector2.Distance(pointer.Position, pointer.PressPosition) > DragStart &&
            Taker<IDrag>(pressedOn) is { } dragged)
        {
            pointer.Dragged = dragged;
            if (pointer.Pressed != dragged)
                LetGo(pointer);
            Tell<IBeginDrag, PointerEvent>(dragged, pointer, static (taker, pointer) => taker.OnBeginDrag(pointer));
            wasDragged = true;
        }
        if (pointer.Dragged is not { } now)
            return;
        wasDragged = true;
        Tell<IDrag, PointerEvent>(now, pointer, static (taker, pointer) => taker.OnDrag(pointer));
    }

    private void Release(PointerEvent pointer)
    {
        var pressed = pointer.Pressed;
        lastClick = (wasDragged ? null : pressed, pointer.Position, Clock.Real);
        if (pressed is not null)
            Tell<IPointerUp, PointerEvent>(pressed, pointer, static (taker, pointer) => taker.OnPointerUp(pointer));
        if (pressed is not null && !wasDragged && !hasCaught && Taker<IPointerClick>(pointer.Hit, pointer.Position) == pressed)
            Tell<IPointerClick, PointerEvent>(pressed, pointer, static (taker, pointer) => taker.OnPointerClick(pointer));
        if (pointer.Dragged is { } dragged)
            Tell<IEndDrag, PointerEvent>(dragged, pointer, static (taker, pointer) => taker.OnEndDrag(pointer));
        (pointer.Pressed, pointer.Dragged, press) = (null, null, null);
    }

    private void LetGo(PointerEvent pointer)
    {
        if (pointer.Pressed is { } pressed)
            Tell<IPointerUp, PointerEvent>(pressed, pointer, static (taker, pointer) => taker.OnPointerUp(pointer));
        pointer.Pressed = null;
    }

    private void Hover(Node? hit)
    {
        var now = Taker<Control>(hit)?.Get<Control>();
        if (now == hovered)
            return;
        if (hovered is not null)
            hovered.IsHovered = false;
        if (now is not null)
            now.IsHovered = true;
        hovered = now;
    }

    /// <summary>The first node, from this one upwards, that has an active component of the kind.</summary>
    private static Node? Taker<T>(Node? from, Vector2 pixel = default) where T : class
    {
        for (var node = from; node is not null; node = node.Parent)
            foreach (var component in node.Components)
                if (component is T && component.IsActive && IsMeant<T>(component, pixel))
                    return node;
        return null;
    }

    /// <summary>Some let through what means nothing to them: a label is touched only where a link lies.</summary>
    private static bool IsMeant<T>(Component component, Vector2 pixel) => component switch
    {
        Label label => label.LinkUnder(pixel) is not null,
        EntryText entry when typeof(T) == typeof(IDrag) => entry.TakesDrag,
        ScrollView view when typeof(T) == typeof(IWheel) => view.TakesWheel,
        _ => true,
    };

    /// <summary>Calls all active components of the kind on a node. They may change the node meanwhile.</summary>
    private void Tell<T, TValue>(Node node, TValue value, Action<T, TValue> call) where T : class
    {
        takers.Clear();
        foreach (var component in node.Components)
            if (component is T)
                takers.Add(component);
        foreach (var taker in takers)
        {
            if (!taker.IsActive)
                continue;
            try
            {
                call((T)(object)taker, value);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
    }
}
