using System.Numerics;

namespace Quorvex;

/// <summary>A box that rays hit, in its node's units. It may have no thickness.</summary>
public sealed class BoxCollider : Component
{
    private static readonly List<BoxCollider> Standing = [];

    public Vector3 Center { get; set; }
    public Vector3 Size { get; set; } = Vector3.One;

    internal static List<BoxCollider> All => Standing;

    protected override void OnActivated() => Standing.Add(this);

    protected override void OnDeactivated() => Standing.Remove(this);

    /// <summary>The distance to the nearest side, in the ray's own length; null when it misses.</summary>
    internal float? Distance(in Ray ray)
    {
        if (!Matrix4x4.Invert(Node.ToWorld, out var toNode))
            return null;
        Vector3 from = Vector3.Transform(ray.Origin, toNode) - Center, along = Vector3.TransformNormal(ray.Direction, toNode);
        var half = Vector3.Abs(Size) / 2;
        (float near, var far) = (0, float.PositiveInfinity);
        for (var axis = 0; axis < 3; axis++)
        {
            if (MathF.Abs(along[axis]) < 1e-9f)
            {
                if (MathF.Abs(from[axis]) > half[axis])
                    return null;
                continue;
            }
            float one = (-half[axis] - from[axis]) / along[axis], other = (half[axis] - from[axis]) / along[axis];
            near = MathF.Max(near, MathF.Min(one, other));
            far = MathF.Min(far, MathF.Max(one, other));
        }
        return near <= far ? near : null;
    }
}
