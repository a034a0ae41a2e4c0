using System.Numerics;

namespace Quorvex;

/// <summary>What the pointer does between a press and its release: one object all the while, always up to date.</summary>
public sealed class PointerEvent
{
    /// <summary>In window pixels from the bottom left.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>The way since the last event.</summary>
    public Vector2 Delta { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>The topmost node under the pointer.</summary>
    public Node? Hit { get; internal set; }

    /// <summary>The node that took the press; null once the press has become a drag of something else.</summary>
    public Node? Pressed { get; internal set; }

    /// <summary>The node that is being dragged. One set here takes the drag over from the next event on; null cancels it.</summary>
    public Node? Dragged { get; set; }
}
