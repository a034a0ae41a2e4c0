namespace Quorvex.Game;

/// <summary>Keeps the field in the picture on tall and on wide screens.</summary>
public sealed class CameraFOVSelector : Component
{
    private const float UsualAspect = 9 / 16f;

    [Slot] private float m_LongFOV;
    [Slot] private float m_FatFOV;

    protected override void OnActivated()
    {
        if (Node.Get<Camera>() is { } camera) camera.FieldOfView = Canvas.Window.X / Canvas.Window.Y < UsualAspect ? m_LongFOV : m_FatFOV;
    }
}
