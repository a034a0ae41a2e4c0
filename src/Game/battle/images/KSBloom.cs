/*
 * Draws the camera's image through one shader pass, with reach, threshold and intensity packed
 * into a single vector. If the check fails, the image is copied unchanged.
 */
namespace Quorvex.Game;

/// <summary>Lets bright places shine, as far as one likes.</summary>
public sealed class KSBloom : KSPostProcess
{
    public enum RESOULTION_TYPE { LOW, HIGH, MAX }
    public enum BLUR_TYPE { STANDARD, SGX, MAX }

    private const int Pass = 2;

    [Slot] private float m_Threshhold = .25f, m_Intensity = .75f, m_BlurSize = 1;
    [Slot] private RESOULTION_TYPE e_ResolutionType;

    public override bool CheckResources() => CheckMaterial();

    protected override void OnCameraImage(CameraImage source, CameraImage target)
    {
        if (!CheckResources())
        {
            ImageEffects.Draw(source, target);
            return;
        }
        // Only LOW halves the reach, so a blur size of 1 becomes 0.5; HIGH and MAX keep 1.
        var reach = e_ResolutionType == RESOULTION_TYPE.LOW ? m_BlurSize / 2 : m_BlurSize;
        Mat.SetVector("m_Parameter", new(reach, 0, m_Threshhold, m_Intensity));
        ImageEffects.Draw(source, target, Mat, Pass);
    }
}
