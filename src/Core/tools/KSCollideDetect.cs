using System.Numerics;

namespace Quorvex;

/// <summary>Tests on lines and boxes for what is drawn. Battle rules compute in fixed point instead.</summary>
public static class KSCollideDetect
{
    public const float EPS = 1e-8f;
    private const float ParallelTolerance = 1e-6f;

    public static bool IsZero(float value) => Math.Abs(value) < EPS;

    /// <summary>Whether two lines run the same way; opposite directions do not count.</summary>
    public static bool IsParallel_LTL(Vector3 a0, Vector3 a1, Vector3 b0, Vector3 b1) =>
        Math.Abs(Vector3.Dot(Vector3.Normalize(a1 - a0), Vector3.Normalize(b1 - b0)) - 1) <= ParallelTolerance;

    /// <summary>Whether both ends of b lie before the start of a, or both behind it, seen along a.</summary>
    public static bool IsSameSide_LTL(Vector3 a0, Vector3 a1, Vector3 b0, Vector3 b1)
    {
        var direction = Vector3.Normalize(a1 - a0);
        return Vector3.Dot(b0 - a0, direction) * Vector3.Dot(b1 - a0, direction) > 0;
    }

    public static Vector3 LineToLine(Vector3 a0, Vector3 a1, Vector3 b0, Vector3 b1) =>
        IsParallel_LTL(a0, a1, b0, b1) || IsSameSide_LTL(a0, a1, b0, b1) ? Vector3.Zero : Vector3.One;

    /// <summary>Finds where the segment a meets the endless line through b.</summary>
    public static bool IsLineToLine(Vector3 a0, Vector3 a1, Vector3 b0, Vector3 b1, out Vector3 point)
    {
        point = Vector3.Zero;
        Vector3 u = a1 - a0, v = b1 - b0, w = b0 - a0;
        var normal = Vector3.Cross(u, v);
        if (Vector3.Dot(w, normal) != 0) return false;
        var share = Vector3.Dot(Vector3.Cross(w, v), normal) / normal.LengthSquared();
        if (!(share >= 0 && share <= 1)) return false;
        point = a0 + u * share;
        return true;
    }

    public static bool IsPointInAABB(Vector3 min, Vector3 max, Vector3 point) =>
        min.X <= point.X && point.X <= max.X && min.Y <= point.Y && point.Y <= max.Y && min.Z <= point.Z && point.Z <= max.Z;
}
