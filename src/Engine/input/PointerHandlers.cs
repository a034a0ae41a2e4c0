namespace Quorvex;

// What components implement to hear of the pointer. An event goes to the nearest node, from the one under the pointer
// upwards, that has an active component for it, and to all such components there.

public interface IPointerDown
{
    void OnPointerDown(PointerEvent pointer);
}

/// <summary>The press that this node took has ended, or has become a drag of another.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent pointer);
}

/// <summary>Pressed and released here, without a drag.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEvent pointer);
}

public interface IBeginDrag
{
    void OnBeginDrag(PointerEvent pointer);
}

/// <summary>Makes a node one that can be dragged.</summary>
public interface IDrag
{
    void OnDrag(PointerEvent pointer);
}

public interface IEndDrag
{
    void OnEndDrag(PointerEvent pointer);
}

public interface IWheel
{
    /// <param name="notches">Up is positive.</param>
    void OnWheel(float notches);
}
