using System.Numerics;

namespace Quorvex;

/// <summary>All that is drawn on a canvas and can be hit there.</summary>
public abstract class Graphic : Component
{
    private float lastScale, sharpness;
    private long lastFrame = -1;

    /// <summary>Multiplies the picture's colours.</summary>
    public virtual Color Color { get; set; } = Color.White;

    /// <summary>Off lets taps through to what lies behind.</summary>
    public bool Raycast { get; set; } = true;

    /// <summary>Null draws in the usual way; the shader "Grey" takes the colours out, "Faded" part of them.</summary>
    public Material? Material { get; set; }

    public UiNode Rectangle => (UiNode)Node;

    /// <summary>Draws into the node's rectangle, in its units.</summary>
    protected internal abstract void Draw(Painter painter, Rect box);

    /// <summary>The size it would like in a room of this width; null has no wish.</summary>
    protected internal virtual Vector2? Wish(float width) => null;

    /// <summary>Whether a point of the rectangle belongs to it.</summary>
    protected internal virtual bool Contains(Vector2 point) => true;

    /// <summary>
    /// Pixels in a unit at which pictures are baked. While the node is being scaled they stay as they are; baking them
    /// anew for each size would cost more than it shows.
    /// </summary>
    /// <param name="frame">Where new pictures are baked, a frame is drawn several times. That does not mean that nothing moves.</param>
    internal float Sharpness(in Matrix3x2 toWindow, float canvasScale, long frame)
    {
        if (frame == lastFrame)
            return sharpness;
        lastFrame = frame;
        var scale = MathF.Sqrt(MathF.Max(
            toWindow.M11 * toWindow.M11 + toWindow.M12 * toWindow.M12, toWindow.M21 * toWindow.M21 + toWindow.M22 * toWindow.M22));
        if (sharpness == 0)
            sharpness = canvasScale;
        else if (scale == lastScale && scale > 0 && MathF.Abs(scale - sharpness) > 1e-4f)
            sharpness = scale;
        lastScale = scale;
        return sharpness;
    }
}
