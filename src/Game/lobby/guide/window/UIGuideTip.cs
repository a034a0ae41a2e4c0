namespace Quorvex.Game;

/// <summary>What a guide says.</summary>
public sealed class UIGuideTip : Component
{
    private const double AnimationTime = 0.25;

    [Slot] private Label m_Text;
    [Slot(Optional = true)] private Sound? m_TipAudioClip;

    /// <summary>Who speaks. He only stands on the foot of the screen.</summary>
    [Slot] private Node m_Figure, m_Tail;

    /// <summary>Says that a tap goes on.</summary>
    [Slot] private Node m_Next;

    private TaskHandle? m_CoAnimate;

    public bool IsShown { get; private set; }

    /// <summary>Window pixels that it takes.</summary>
    public float Height => ((UiNode)Node).Size.Y * Canvas.PageScale;

    /// <summary>Its bubble lies over a pixel of the window.</summary>
    public bool IsAt(Vector2 pixel) => IsShown && ((UiNode)m_Text.Node.Parent!).WorldRect.Contains(pixel);

    /// <param name="room">The free part of the screen, in window pixels.</param>
    /// <param name="stands">The speaker stands on the foot of it; else only the bubble floats there.</param>
    /// <param name="stringID">The number of the text.</param>
    /// <param name="goesOn">A tap anywhere leads on.</param>
    public void Show(Rect room, bool stands, int stringID, bool goesOn)
    {
        m_CoAnimate?.Stop();
        Node.Active = IsShown = true;
        m_Text.Text = QXLocalization.Get(stringID);
        m_Next.Active = goesOn;
        Place(room, stands);
        KSAudioManager.Instance?.PlaySound(m_TipAudioClip);
        Animate(Vector3.Zero, Vector3.One);
    }

    /// <summary>The window may have changed its size since.</summary>
    public void Place(Rect room, bool stands)
    {
        m_Figure.Active = m_Tail.Active = stands;
        Node.LocalScale = Vector3.One;
        Node.WorldPosition = new(room.Center.X, stands ? room.Y + Height / 2 : room.Center.Y, 0);
        if (!stands)
            Node.WorldPosition -= new Vector3(((UiNode)m_Text.Node).WorldRect.Center - room.Center, 0);
    }

    public void Hide()
    {
        IsShown = false;
        if (IsActive)
            Animate(Node.LocalScale, Vector3.UnitZ);
    }

    private void Animate(Vector3 from, Vector3 to)
    {
        m_CoAnimate?.Stop();
        m_CoAnimate = StartTask(Grow(from, to));
    }

    private IEnumerator Grow(Vector3 from, Vector3 to)
    {
        yield return QXAnimator.TweenNumberUnscaled(0, 1, AnimationTime, Ease.OutBack, part => Node.LocalScale = Vector3.Lerp(from, to, Math.Clamp(part, 0, 1)));
        Node.Active = to.X > 0;
    }
}
