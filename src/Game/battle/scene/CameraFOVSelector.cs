namespace Quorvex.Game;

/// <summary>Keeps the field in the picture on tall and on wide screens.</summary>
public sealed class CameraFOVSelector : Component
{
    private const float UsualAspect = 9 / 16f;

    [Slot] private float m_LongFOV, m_FatFOV;

    private bool? isLong;

    protected override void OnActivated()
    {
        isLong = null;
        FitWindow();
    }

    protected override void OnFrame() => FitWindow();

    private void FitWindow()
    {
        var wasLong = isLong;
        isLong = Canvas.Window.X / Canvas.Window.Y < UsualAspect;
        if (isLong != wasLong && Node.Get<Camera>() is { } camera)
            camera.FieldOfView = isLong.Value ? m_LongFOV : m_FatFOV;
    }
}
