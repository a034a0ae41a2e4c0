namespace Quorvex.Game;

/// <summary>A hand that shows what to do. Its finger tip is the node's place.</summary>
public class TrainingGesture : Component
{
    private const double DragTime = 0.9;

    /// <summary>Of the hand, which hangs to the right below its finger tip.</summary>
    private const float Size = 190;

    [Slot] private Animator m_Animator;

    private Func<float, Vector2>? way;
    private float part;

    /// <param name="pos">In window pixels.</param>
    public void ShowTouch(Vector2 pos)
    {
        Begin();
        Node.WorldPosition = new(pos, 0);
        m_Animator.Play("Touch");
    }

    /// <summary>The same on an object, wherever that goes.</summary>
    public void ShowTouch(UiNode target)
    {
        ShowTouch(target.WorldRect.Center);
        way = _ => target.WorldRect.Center;
    }

    /// <summary>Drags something along, again and again. Both ends are asked for in every frame: the window may change its size.</summary>
    /// <param name="around">What must stay readable; the hand goes around its upper left corner.</param>
    public void ShowDrag(Func<Vector2> from, Func<Vector2> to, Func<Rect>? around = null)
    {
        Begin();
        way = part => Way(from(), to(), around?.Invoke() ?? default, part);
        StartTask(DoDrag());
    }

    public void Hide() => Node.Active = false;

    protected override void OnFrame() => Follow();

    private void Begin()
    {
        Node.Active = true;
        StopTasks();
        (way, part) = (null, 0);
    }

    private void Follow()
    {
        if (way is not null)
            Node.WorldPosition = new(way(part), 0);
    }

    private IEnumerator DoDrag()
    {
        while (true)
        {
            part = 0;
            Follow();
            yield return QXAnimator.PlayUntilStateChangedOrEnd(m_Animator, "DragBegin");
            m_Animator.Play("Drag");
            yield return QXAnimator.TweenNumberUnscaled(0, 1, DragTime, Ease.Smooth, now =>
            {
                part = now;
                Follow();
            });
            yield return QXAnimator.PlayUntilStateChangedOrEnd(m_Animator, "DragEnd");
        }
    }

    /// <summary>Straight, or in a bow that leaves room for the hand beside the corner.</summary>
    private static Vector2 Way(Vector2 from, Vector2 to, Rect around, float part)
    {
        var straight = Vector2.Lerp(from, to, part);
        if (from.Y >= around.Y || to.Y <= around.Top)
            return straight;
        var hand = Size * Canvas.PageScale;
        var bow = 2 * (new Vector2(around.X - hand, around.Top + hand) - (from + to) / 2);
        return straight + (2 * part * (1 - part) * bow);
    }
}
