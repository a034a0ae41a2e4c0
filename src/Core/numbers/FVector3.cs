namespace Quorvex;

/// <summary>A place, direction or speed in a battle. y is the height above the field.</summary>
public struct FVector3(FInt32 x, FInt32 y, FInt32 z) : IEquatable<FVector3>
{
    public static readonly FVector3 Zero;
    public static readonly FVector3 One = new(1, 1, 1);
    public static readonly FVector3 Forward = new(0, 0, 1);
    public static readonly FVector3 Back = new(0, 0, -1);
    public static readonly FVector3 Left = new(-1, 0, 0);
    public static readonly FVector3 Right = new(1, 0, 0);
    public static readonly FVector3 Up = new(0, 1, 0);
    public static readonly FVector3 Down = new(0, -1, 0);

    public FInt32 x = x, y = y, z = z;

    public FVector3(int x, int y, int z) : this((FInt32)x, y, z) { }

    public readonly FInt32 MagnitudeSqu => x * x + y * y + z * z;
    public readonly FInt32 Magnitude => FInt32.Sqrt(MagnitudeSqu);

    /// <summary>
    /// This vector at length one, or zero for zero. It is multiplied by the truncated reciprocal of its length: long
    /// vectors come out noticeably short, in every battle alike.
    /// </summary>
    public readonly FVector3 Normalized => this * (FInt32.One / Magnitude);

    public void Normalize() => this = Normalized;

    public static FInt32 DistanceSqu(FVector3 a, FVector3 b) => (b - a).MagnitudeSqu;
    public static FInt32 Distance(FVector3 a, FVector3 b) => FInt32.Sqrt(DistanceSqu(a, b));

    /// <summary>The squared distance on the field, whatever the heights.</summary>
    public static FInt32 DistanceSquXZ(FVector3 a, FVector3 b)
    {
        var dx = b.x - a.x;
        var dz = b.z - a.z;
        return dx * dx + dz * dz;
    }

    public static FInt32 DistanceXZ(FVector3 a, FVector3 b) => FInt32.Sqrt(DistanceSquXZ(a, b));

    public static FVector3 operator +(FVector3 a, FVector3 b) => new(a.x + b.x, a.y + b.y, a.z + b.z);
    public static FVector3 operator -(FVector3 a, FVector3 b) => new(a.x - b.x, a.y - b.y, a.z - b.z);
    public static FVector3 operator *(FVector3 a, FInt32 k) => new(a.x * k, a.y * k, a.z * k);
    public static bool operator ==(FVector3 a, FVector3 b) => a.Equals(b);
    public static bool operator !=(FVector3 a, FVector3 b) => !a.Equals(b);

    public readonly bool Equals(FVector3 other) => x == other.x && y == other.y && z == other.z;
    public override readonly bool Equals(object? obj) => obj is FVector3 other && Equals(other);
    public override readonly int GetHashCode() => (x.RawValue * 31 + y.RawValue) * 31 + z.RawValue;
    public override readonly string ToString() => $"{x}, {y}, {z}";

    /// <summary>For what is drawn; no rule computes with it.</summary>
    public readonly System.Numerics.Vector3 ToVector3() => new(x.ToFloat(), y.ToFloat(), z.ToFloat());
}
