namespace Quorvex.Game;

/// <summary>What lies on the field under a window pixel.</summary>
internal static class FieldRay
{
    /// <summary>The layer of the surfaces on which cards are played.</summary>
    private const int Surfaces = 1 << 11;

    /// <summary>The point has no height.</summary>
    public static RayHit? Hit(Vector2 pixel) =>
        QXBattle.Instance is { Camera: { } camera } && Physics.Ray(camera.Ray(pixel), Surfaces) is { } hit
            ? hit with { Point = hit.Point with { Y = 0 } }
            : null;
}
