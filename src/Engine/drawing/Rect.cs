using System.Numerics;

namespace Quorvex;

/// <summary>A rectangle with its origin at the bottom left.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;

    public bool Overlaps(Rect other) => X < other.Right && other.X < Right && Y < other.Top && other.Y < Top;

    /// <summary>What is left inside margins: left, top, right, bottom.</summary>
    public Rect Inside(Vector4 margin) =>
        new(X + margin.X, Y + margin.W, MathF.Max(0, Width - margin.X - margin.Z), MathF.Max(0, Height - margin.Y - margin.W));

    /// <summary>The upright box around the transformed corners.</summary>
    internal Rect Transform(in Matrix3x2 matrix)
    {
        var (a, b) = (Vector2.Transform(new(X, Y), matrix), Vector2.Transform(new(Right, Top), matrix));
        var (c, d) = (Vector2.Transform(new(Right, Y), matrix), Vector2.Transform(new(X, Top), matrix));
        var (low, high) = (Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
        return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    /// <summary>The least rectangle that holds both.</summary>
    public Rect Around(Rect other)
    {
        var (x, y) = (MathF.Min(X, other.X), MathF.Min(Y, other.Y));
        return new(x, y, MathF.Max(Right, other.Right) - x, MathF.Max(Top, other.Top) - y);
    }

    public Rect Cut(Rect other)
    {
        var (x, y) = (MathF.Max(X, other.X), MathF.Max(Y, other.Y));
        return new(x, y, MathF.Max(0, MathF.Min(Right, other.Right) - x), MathF.Max(0, MathF.Min(Top, other.Top) - y));
    }
}
