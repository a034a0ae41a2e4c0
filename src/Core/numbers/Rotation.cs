namespace Quorvex;

/// <summary>
/// A turn of battle vectors, as a quaternion. Each product and sum is rounded to single precision on its own, so that all
/// machines agree.
/// </summary>
public readonly record struct Rotation(float X, float Y, float Z, float W)
{
    private const float HalfDegree = 0.008726646f;

    public static readonly Rotation Identity = new(0, 0, 0, 1);

    /// <summary>A turn about the vertical; a quarter turn leads from forward to right.</summary>
    public static Rotation AboutVertical(float degrees)
    {
        var half = (float)(degrees * HalfDegree);
        return new(0, PortableMath.Sin(half), 0, PortableMath.Cos(half));
    }

    public static FVector3 operator *(Rotation turn, FVector3 vector)
    {
        var (x, y, z, w) = turn;
        float tx = x + x, ty = y + y, tz = z + z;
        float xx = (float)(x * tx), yy = (float)(y * ty), zz = (float)(z * tz);
        float xy = (float)(x * ty), xz = (float)(x * tz), yz = (float)(y * tz);
        float wx = (float)(w * tx), wy = (float)(w * ty), wz = (float)(w * tz);
        return new(
            Row(vector, 1 - (float)(yy + zz), xy - wz, xz + wy),
            Row(vector, xy + wz, 1 - (float)(xx + zz), yz - wx),
            Row(vector, xz - wy, yz + wx, 1 - (float)(xx + yy)));
    }

    private static FInt32 Row(FVector3 vector, float a, float b, float c)
    {
        var sum = (float)((float)(vector.x.ToFloat() * a) + (float)(vector.y.ToFloat() * b));
        return new((float)(sum + (float)(vector.z.ToFloat() * c)));
    }
}
