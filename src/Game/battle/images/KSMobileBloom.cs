/*
 * Draws the camera's image through one shader pass that gets only a threshold and an intensity, or
 * copies it unchanged if the check fails.
 */
namespace Quorvex.Game;

/// <summary>Lets bright places shine.</summary>
public sealed class KSMobileBloom : KSPostProcess
{
    private const int Pass = 2;

    [Slot] private float m_Threshhold = .25f, m_Intensity = .75f;

    public override bool CheckResources() => CheckMaterial();

    protected override void OnCameraImage(CameraImage source, CameraImage target)
    {
        // Besides testing support, this makes the material that Mat returns below.
        if (!CheckResources())
        {
            ImageEffects.Draw(source, target);
            return;
        }
        Mat.SetVector("m_Parameter", new(0, 0, m_Threshhold, m_Intensity));
        ImageEffects.Draw(source, target, Mat, Pass);
    }
}
