/*
 * Blurs the camera's image into a borrowed image of fixed size, then draws that to the target. If
 * the check fails, the image is copied unchanged.
 */
namespace Quorvex.Game;

/// <summary>Blurs the image, which also gets coarser by it.</summary>
public sealed class KSBlur : KSPostProcess
{
    private const int Pass = 5, Size = 512;

    [Slot] private int m_DownSample = 1;
    [Slot] private float m_BlurSizeH = 3, m_BlurSizeV = 3;

    public override bool CheckResources() => CheckMaterial();

    protected override void OnCameraImage(CameraImage source, CameraImage target)
    {
        if (!CheckResources())
        {
            ImageEffects.Draw(source, target);
            return;
        }
        // This scales the reach, not the image: m_DownSample 1 gives 0.5, so a blur size of 3
        // becomes 1.5.
        var share = 1f / (1 << m_DownSample);
        Mat.SetVector("m_Parameter", new(share * m_BlurSizeH, -(share * m_BlurSizeV), 0, 0));
        var small = ImageEffects.Take(Size, Size);
        ImageEffects.Draw(source, small, Mat, Pass);
        ImageEffects.Draw(small, target);
        ImageEffects.Release(small);
    }
}
