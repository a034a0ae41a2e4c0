using System.Numerics;

namespace Quorvex;

/// <summary>Shows a part of its first child, which is dragged, wheeled or moved by code.</summary>
public sealed class ScrollView : Graphic
{
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    /// <summary>1 shows the top, 0 the foot.</summary>
    public float Position { get; set; } = 1;

    /// <summary>0 shows the left end, 1 the right.</summary>
    public float Across { get; set; }

    /// <summary>The content has moved.</summary>
    public Signal Changed { get; } = new();

    public bool IsDragging { get; private set; }

    /// <summary>Moves by itself, after <see cref="Show"/> or <see cref="Align"/>.</summary>
    public bool IsAnimating { get; private set; }

    /// <summary>Moves as little as brings a rectangle into view.</summary>
    /// <param name="rectangle">Something in the content.</param>
    /// <param name="margin">Room to leave around it.</param>
    /// <param name="smoothTime">0 moves at once.</param>
    public void Show(UiNode rectangle, float margin = 0, float smoothTime = 0) => throw new NotImplementedException();

    /// <summary>Brings a point of a rectangle to a point of the view, as far as the content reaches.</summary>
    /// <param name="rectangle">Something in the content.</param>
    /// <param name="ownPoint">Fractions of the rectangle, from its bottom left.</param>
    /// <param name="viewPoint">Fractions of the view, from its bottom left.</param>
    /// <param name="smoothTime">0 moves at once.</param>
    public void Align(UiNode rectangle, Vector2 ownPoint, Vector2 viewPoint, float smoothTime = 0) => throw new NotImplementedException();

    protected internal override void Draw(Painter painter, Rect box)
    {
    }
}
