namespace Quorvex.Game;

/// <summary>Where the HUD shows what stands on the field.</summary>
internal static class ScreenPoint
{
    /// <summary>The point of a rectangle that covers a point of the world; false when the camera does not see it.</summary>
    public static bool TryFind(Vector3 world, UiNode inside, out Vector2 point)
    {
        point = default;
        return QXBattle.Instance?.Camera is { } camera && camera.ToScreen(world, out var pixel) && inside.FromScreen(pixel, out point);
    }
}
