namespace Quorvex.Game;

/// <summary>
/// Base of all windows. Only the window manager decides which ones are seen: derived windows refresh themselves in
/// <see cref="OnAssignForeground"/> and fade in their own way in <see cref="OnFade"/>.
/// </summary>
public class UIGenericWindow : UIFadingFrame
{
    private const double FadeTime = 0.15;

    [Slot] protected WindowStyles m_Style;
    [Slot(Optional = true)] protected Label? m_TitleText;
    [Slot(Optional = true)] protected Button? m_CloseButton;

    /// <summary>For windows that come by themselves or bring something: for all others the tapped button has spoken.</summary>
    [Slot(Optional = true)] private Sound? m_ShowSound;

    private LinkedListNode<UIGenericWindow>? m_WindowNode;

    public IGenericWindowHandler? Handler { get; set; }

    public WindowStyles style => m_Style;

    public bool isDisplayed => isShown || isAnimating;

    public void Show() => Show(null);

    public void Show(IGenericWindowHandler? handler)
    {
        UIWindowManager.PushWindow(this, handler);
        KSAudioManager.Instance?.PlaySound(m_ShowSound);
        OnAssignForeground();
    }

    /// <summary>Escape: one step back within the window; false closes it. Where the X is missing or grey it does nothing.</summary>
    public virtual bool GoBack() => m_CloseButton is { Node.Active: false } or { Interactable: false };

    public void Close()
    {
        UIWindowManager.PopWindow(this);
        OnEnterBackground();
    }

    /// <summary>Shows the window, at first and again when those over it have closed.</summary>
    public virtual void OnAssignForeground() => isShown = true;

    /// <summary>Hides the window, because it was closed or another one takes its place.</summary>
    public virtual void OnEnterBackground() => isShown = false;

    /// <summary>Its place in one of the manager's lists.</summary>
    internal LinkedListNode<UIGenericWindow> WindowNode => m_WindowNode ??= new(this);

    protected override void OnPrepare()
    {
        base.OnPrepare();
        m_CloseButton?.Click.Add(Close);
    }

    protected override void OnDestroyed() => WindowNode.List?.Remove(WindowNode);

    /// <summary>A page is there at once: as long as it lets another one through, both have to be drawn.</summary>
    protected override IEnumerator OnFade(bool isOpen) => m_Style == WindowStyles.FullScreen
        ? QXAnimator.TweenNumberUnscaled(m_CanvasGroup.Alpha, isOpen ? 1 : 0, FadeTime, Ease.Smooth, alpha => m_CanvasGroup.Alpha = alpha)
        : QXAnimator.TweenAlpha(m_CanvasGroup, isOpen ? 1 : 0, FadeTime);
}
