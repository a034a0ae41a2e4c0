using System.Collections;
using System.Numerics;

namespace Quorvex.Game;

/// <summary>A hand that shows what to do. Its finger tip is the node's place.</summary>
public class TrainingGesture : Component
{
    private const double DragTime = 0.5;

    [Slot] private Animator m_Animator;

    /// <param name="pos">In window pixels.</param>
    public void ShowTouch(Vector2 pos)
    {
        Begin(pos);
        m_Animator.Play("Touch");
    }

    /// <summary>Drags something along, again and again.</summary>
    public void ShowDrag(Vector2 from, Vector2 to)
    {
        Begin(from);
        StartTask(DoDrag(new(from, 0), new(to, 0)));
    }

    public void Hide() => Node.Active = false;

    private void Begin(Vector2 pos)
    {
        Node.Active = true;
        StopTasks();
        Node.WorldPosition = new(pos, 0);
    }

    private IEnumerator DoDrag(Vector3 from, Vector3 to)
    {
        while (true)
        {
            Node.WorldPosition = from;
            yield return QXAnimator.PlayUntilStateChangedOrEnd(m_Animator, "DragBegin");
            m_Animator.Play("Drag");
            yield return QXAnimator.TweenPosition(Node, to, DragTime);
            yield return QXAnimator.PlayUntilStateChangedOrEnd(m_Animator, "DragEnd");
        }
    }
}
