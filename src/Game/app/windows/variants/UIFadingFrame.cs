namespace Quorvex.Game;

/// <summary>
/// A frame that comes and goes as a whole. From the moment it goes it takes no more taps, and it goes to the end even if the
/// page around it is switched off meanwhile.
/// </summary>
public abstract class UIFadingFrame : Component
{
    /// <summary>Its node's own unless the template names another.</summary>
    [Slot(Optional = true)] protected Group m_CanvasGroup;

    private KSObjectCoroutine? fade;

    /// <summary>It can be used; false from the moment at which it starts to close.</summary>
    public bool isShown
    {
        get => Node.Active && m_CanvasGroup.Blocks;
        protected set
        {
            if (isShown == value)
                return;
            Fade.Reset();
            if (value && IsOffWhenHidden)
                Node.Active = true;
            m_CanvasGroup.Blocks = value;
            Fade.StartCoroutineFull(value ? OnFade(true) : FadeAway());
        }
    }

    /// <summary>It is fading in or out.</summary>
    public bool isAnimating => Fade.IsRunning;

    protected virtual bool IsOffWhenHidden => true;

    protected override void OnPrepare()
    {
        m_CanvasGroup ??= Node.Get<Group>() ?? Node.Add<Group>();
        (m_CanvasGroup.Blocks, m_CanvasGroup.Alpha) = (false, 0);
    }

    protected abstract IEnumerator OnFade(bool isOpen);

    // A frame that its template stores switched off is created only when it is shown.
    private KSObjectCoroutine Fade => fade ??= new(this);

    private IEnumerator FadeAway()
    {
        yield return OnFade(false);
        if (IsOffWhenHidden)
            Node.Active = false;
    }
}
