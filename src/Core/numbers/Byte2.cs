/*
 * Holds a pair of byte coordinates as a mutable value, with operators that treat each coordinate
 * alone; both equality operators go through the typed Equals.
 */
namespace Quorvex;

/// <summary>A cell of the battle grid. All arithmetic is modulo 256.</summary>
public struct Byte2(byte x, byte y) : IEquatable<Byte2>
{
    public byte x = x, y = y;

    public static Byte2 operator +(Byte2 v, int n) => new((byte)(v.x + n), (byte)(v.y + n));
    public static Byte2 operator +(Byte2 v, Byte2 w) => new((byte)(v.x + w.x), (byte)(v.y + w.y));
    /// <summary>
    /// Below zero a coordinate wraps: (0, 5) - 1 gives (255, 4).
    /// </summary>
    public static Byte2 operator -(Byte2 v, int n) => new((byte)(v.x - n), (byte)(v.y - n));
    public static Byte2 operator -(Byte2 v, Byte2 w) => new((byte)(v.x - w.x), (byte)(v.y - w.y));
    public static Byte2 operator *(Byte2 v, int n) => new((byte)(v.x * n), (byte)(v.y * n));
    /// <summary>
    /// The divisor is cut to its low byte first, so 258 divides by 2.
    /// </summary>
    public static Byte2 operator /(Byte2 v, int n) => new((byte)(v.x / (byte)n), (byte)(v.y / (byte)n));
    public static bool operator ==(Byte2 v, Byte2 w) => v.Equals(w);
    public static bool operator !=(Byte2 v, Byte2 w) => !v.Equals(w);

    public static float DistanceSqu(Byte2 a, Byte2 b)
    {
        // Bytes widen to int here, so the difference keeps its sign and does not wrap: 250 and 5
        // are 245 apart, not 11.
        var dx = a.x - b.x;
        var dy = a.y - b.y;
        return dx * dx + dy * dy;
    }

    public readonly bool Equals(Byte2 other) => x == other.x && y == other.y;
    public override readonly bool Equals(object? obj) => obj is Byte2 other && Equals(other);
    public override readonly int GetHashCode() => x << 8 | y;
    public override readonly string ToString() => $"Byte2({x}, {y})";
}
