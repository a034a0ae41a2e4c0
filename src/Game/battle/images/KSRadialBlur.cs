/*
 * Draws the camera's image through the shader pass that m_Quality selects, or copies it unchanged
 * when the amount is zero.
 */
namespace Quorvex.Game;

/// <summary>Smears the image away from a point.</summary>
public sealed class KSRadialBlur : KSPostProcess
{
    [Slot] private float m_Amount = .1f;
    [Slot] private Vector2 m_Center = new(.5f);

    /// <summary>The pass of the shader.</summary>
    [Slot] private int m_Quality = 1;

    /// <summary>
    /// With no check to make the material, Mat creates it at first use.
    /// </summary>
    public override bool CheckResources() => true;

    protected override void OnCameraImage(CameraImage source, CameraImage target)
    {
        Mat.SetFloat("m_Amount", m_Amount);
        Mat.SetVector("m_Center", new(m_Center, 0, 0));
        if (m_Amount != 0) ImageEffects.Draw(source, target, Mat, m_Quality);
        else ImageEffects.Draw(source, target);
    }
}
