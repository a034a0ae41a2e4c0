namespace Quorvex.Game;

/// <summary>
/// The blurred page under the topmost overlay. Once it has faded in it hides the page whole, which then costs nothing.
/// </summary>
internal sealed class WindowMask
{
    private const float BG_FULL_ALPHA = 1;
    private const float BG_TWEEN_SECONDS = 0.5f;

    private readonly Component owner;
    private readonly BlurBehind m_BGMask;
    private TaskHandle? m_TweenBackground;
    private UIGenericWindow? page;
    private bool m_MaskEnabled = true;

    public WindowMask(Component owner, BlurBehind picture)
    {
        (this.owner, m_BGMask) = (owner, picture);
        m_BGMask.Node.Active = false;
        Fade(0);
    }

    public bool Enabled
    {
        get => m_MaskEnabled;
        set
        {
            m_MaskEnabled = value;
            if (!value)
                m_BGMask.Node.Active = false;
        }
    }

    /// <param name="overlay">The window to stand behind; none fades the mask out.</param>
    /// <param name="behind">The page that it shows blurred: a window, or the module itself.</param>
    public void Apply(UIGenericWindow? overlay, UIGenericWindow? behind)
    {
        if (!m_MaskEnabled)
            return;
        m_TweenBackground?.Stop();
        m_TweenBackground = null;
        if (overlay is not null)
        {
            m_BGMask.Node.PlaceBefore(overlay.Node);
            if (page != behind)
                m_BGMask.Retake();
            page = behind;
            m_BGMask.Node.Active = true;
            Tween(BG_FULL_ALPHA);
        }
        else if (m_BGMask.Node.Active)
        {
            Tween(0);
        }
    }

    private void Tween(float alpha)
    {
        var from = m_BGMask.Color.A;
        var seconds = MathF.Abs(from - alpha) / BG_FULL_ALPHA * BG_TWEEN_SECONDS;
        m_TweenBackground = owner.StartTask(QXAnimator.TweenNumberUnscaled(from, alpha, seconds, Ease.OutCircular, now =>
        {
            Fade(now);
            if (now == 0 && alpha == 0)
                m_BGMask.Node.Active = false;
        }));
    }

    private void Fade(float alpha) => m_BGMask.Color = m_BGMask.Color with { A = alpha };
}
