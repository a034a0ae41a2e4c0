/*
 * Holds three whole numbers, with operators that treat each coordinate alone and return a new
 * value; equality and the hash both use all three.
 */
namespace Quorvex;

public struct Vector3i(int x, int y, int z) : IEquatable<Vector3i>
{
    public int x = x, y = y, z = z;

    public static Vector3i operator +(Vector3i v, int n) => new(v.x + n, v.y + n, v.z + n);
    public static Vector3i operator +(Vector3i v, Vector3i w) => new(v.x + w.x, v.y + w.y, v.z + w.z);
    public static Vector3i operator -(Vector3i v, int n) => new(v.x - n, v.y - n, v.z - n);
    public static Vector3i operator -(Vector3i v, Vector3i w) => new(v.x - w.x, v.y - w.y, v.z - w.z);
    public static Vector3i operator *(Vector3i v, int n) => new(v.x * n, v.y * n, v.z * n);
    public static Vector3i operator /(Vector3i v, int n) => new(v.x / n, v.y / n, v.z / n);
    public static bool operator ==(Vector3i v, Vector3i w) => v.Equals(w);
    public static bool operator !=(Vector3i v, Vector3i w) => !v.Equals(w);

    public static float DistanceSqu(Vector3i a, Vector3i b)
    {
        // Each difference is taken in int, where it can wrap, and only then becomes a float, which
        // is exact up to 2^24.
        float dx = a.x - b.x, dy = a.y - b.y, dz = a.z - b.z;
        // The sum of x and y is rounded before z is added; another order could change the last
        // bits.
        return (float)((float)(dx * dx) + (float)(dy * dy)) + (float)(dz * dz);
    }

    public readonly bool Equals(Vector3i other) => x == other.x && y == other.y && z == other.z;
    public override readonly bool Equals(object? obj) => obj is Vector3i other && Equals(other);
    /// <summary>
    /// The order of the coordinates counts: (1, 2, 3) gives 1026, (3, 2, 1) gives 2946.
    /// </summary>
    public override readonly int GetHashCode() => (x * 31 + y) * 31 + z;
    public override readonly string ToString() => $"Vector3i({x}, {y}, {z})";
}
