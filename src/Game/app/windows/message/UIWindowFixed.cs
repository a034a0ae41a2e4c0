/*
 * Blends a frame's opacity and position together over a quarter second of unscaled time, towards
 * the open or the closed state.
 */
namespace Quorvex.Game;

/// <summary>A frame that fades in and rises to its place, and sinks away again.</summary>
public sealed class UIWindowFixed : UIFadingFrame
{
    private const double FadeTime = 0.25;
    private static readonly Vector3 Below = new(0, -100, 0);

    [Slot] private UiNode m_FrameRect;

    public bool Show { set => isShown = value; }

    protected override IEnumerator OnFade(bool isOpen)
    {
        // Read before the tween starts, so a fade reversed at alpha 0.4 goes on from 0.4 without a
        // jump.
        var (alpha, place) = (m_CanvasGroup.Alpha, m_FrameRect.Position);
        return QXAnimator.TweenNumberUnscaled(0, 1, FadeTime, Ease.OutCircular, part =>
        {
            m_CanvasGroup.Alpha = float.Lerp(alpha, isOpen ? 1 : 0, part);
            m_FrameRect.Position = Vector3.Lerp(place, isOpen ? Vector3.Zero : Below, part);
        });
    }
}
