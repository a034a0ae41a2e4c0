using System.Numerics;

namespace Quorvex;

/// <summary>Where a ray has hit, and what.</summary>
public readonly record struct RayHit(Vector3 Point, Node Node);

public static class Physics
{
    /// <summary>The nearest active box on a ray of any length.</summary>
    /// <param name="ray">From where, and in which direction.</param>
    /// <param name="layerMask">A bit for each layer that counts.</param>
    public static RayHit? Ray(in Ray ray, int layerMask = -1)
    {
        BoxCollider? nearest = null;
        var distance = float.PositiveInfinity;
        foreach (var box in BoxCollider.All)
            if ((1 << box.Node.Layer & layerMask) != 0 && box.Distance(ray) is { } found && found < distance)
                (nearest, distance) = (box, found);
        return nearest is null ? null : new RayHit(ray.At(distance), nearest.Node);
    }
}
