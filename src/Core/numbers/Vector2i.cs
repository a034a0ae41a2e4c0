/*
 * Holds a pair of whole numbers, with operators that treat each coordinate alone and return a new
 * value; equality and the hash both rest on the same two coordinates.
 */
namespace Quorvex;

public struct Vector2i(int x, int y) : IEquatable<Vector2i>
{
    public int x = x, y = y;

    public static Vector2i operator +(Vector2i v, int n) => new(v.x + n, v.y + n);
    public static Vector2i operator +(Vector2i v, Vector2i w) => new(v.x + w.x, v.y + w.y);
    public static Vector2i operator -(Vector2i v, int n) => new(v.x - n, v.y - n);
    public static Vector2i operator -(Vector2i v, Vector2i w) => new(v.x - w.x, v.y - w.y);
    public static Vector2i operator *(Vector2i v, int n) => new(v.x * n, v.y * n);
    /// <summary>
    /// Integer division cuts off toward zero, so -3 / 2 gives -1; a zero divisor throws.
    /// </summary>
    public static Vector2i operator /(Vector2i v, int n) => new(v.x / n, v.y / n);
    public static bool operator ==(Vector2i v, Vector2i w) => v.Equals(w);
    public static bool operator !=(Vector2i v, Vector2i w) => !v.Equals(w);

    public static float DistanceSqu(Vector2i a, Vector2i b)
    {
        float dx = a.x - b.x, dy = a.y - b.y;
        // The casts round each product to single precision before the sum, so that no extra digits
        // are carried into it.
        return (float)(dx * dx) + (float)(dy * dy);
    }

    public readonly bool Equals(Vector2i other) => x == other.x && y == other.y;
    public override readonly bool Equals(object? obj) => obj is Vector2i other && Equals(other);
    public override readonly int GetHashCode() => x * 31 + y;
    public override readonly string ToString() => $"Vector2i({x}, {y})";
}
