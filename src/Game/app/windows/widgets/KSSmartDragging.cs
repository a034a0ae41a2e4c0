namespace Quorvex.Game;

/// <summary>
/// For elements inside a list that is itself on a page to swipe: hands each drag to the one of the two that moves in its
/// direction.
/// </summary>
public sealed class KSSmartDragging : Component, IBeginDrag, IDrag, IPointerClick
{
    [Slot(Optional = true)] public Graphic? m_HorizontalScrollRect, m_VerticalScrollRect;

    public Signal<PointerEvent> _OnBeginDrag { get; } = new();
    public Signal<PointerEvent> _OnPointerClick { get; } = new();

    public void OnBeginDrag(PointerEvent pointer)
    {
        var way = pointer.Position - pointer.PressPosition;
        if ((MathF.Abs(way.X) > MathF.Abs(way.Y) ? m_HorizontalScrollRect : m_VerticalScrollRect) is not { } taker)
            return;
        Node.Send("OnEndDrag", pointer);
        pointer.Dragged = taker.Node;
        taker.Node.Send("OnBeginDrag", pointer);
        _OnBeginDrag.Raise(pointer);
    }

    /// <summary>Only makes this node one that can be dragged; the moves go to the taker.</summary>
    public void OnDrag(PointerEvent pointer) { }

    public void OnPointerClick(PointerEvent pointer) => _OnPointerClick.Raise(pointer);
}
