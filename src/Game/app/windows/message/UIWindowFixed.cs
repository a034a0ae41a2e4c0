using System.Collections;
using System.Numerics;

namespace Quorvex.Game;

/// <summary>A frame that fades in and rises to its place, and sinks away again.</summary>
public sealed class UIWindowFixed : Component
{
    private const double SmoothTime = 0.1;
    private static readonly Vector3 Below = new(0, -100, 0);

    [Slot] private Group m_Group;
    [Slot] private UiNode m_FrameRect;

    private TaskHandle? m_Anim;

    public bool Show
    {
        get => Node.Active && m_Group.Blocks;
        set
        {
            m_Anim?.Stop();
            m_Group.Blocks = value;
            if (value)
                Node.Active = true;
            else if (!Node.Active)
                return;
            m_Anim = StartTask(Fade(value));
        }
    }

    private IEnumerator Fade(bool isOpen)
    {
        var (alpha, place) = (m_Group.Alpha, m_FrameRect.Position);
        yield return QXAnimator.TweenNumber(0, 1, SmoothTime, part =>
        {
            m_Group.Alpha = float.Lerp(alpha, isOpen ? 1 : 0, part);
            m_FrameRect.Position = Vector3.Lerp(place, isOpen ? Vector3.Zero : Below, part);
        });
        if (!isOpen)
            Node.Active = false;
    }
}
