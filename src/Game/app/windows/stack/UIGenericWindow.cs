using System.Collections;

namespace Quorvex.Game;

/// <summary>
/// Base of all windows. Only the window manager decides which ones are seen: derived windows refresh themselves in
/// <see cref="OnAssignForeground"/> and fade in their own way in <see cref="OnFade"/>.
/// </summary>
public class UIGenericWindow : Component
{
    private const double FadeTime = 0.15;

    [Slot] protected WindowStyles m_Style;
    [Slot(Optional = true)] protected Label? m_TitleText;
    [Slot(Optional = true)] protected Button? m_CloseButton;

    /// <summary>Its node's own unless the template names another.</summary>
    [Slot(Optional = true)] protected Group m_CanvasGroup;

    private KSObjectCoroutine? m_State;
    private LinkedListNode<UIGenericWindow>? m_WindowNode;

    public IGenericWindowHandler? Handler { get; set; }

    public WindowStyles style => m_Style;

    /// <summary>It can be used; false from the moment at which it starts to close.</summary>
    public bool isShown => Node.Active && m_CanvasGroup.Blocks;

    /// <summary>It is fading in or out.</summary>
    public bool isAnimating => State.IsRunning;

    public bool isDisplayed => isShown || isAnimating;

    public void Show() => Show(null);

    public void Show(IGenericWindowHandler? handler)
    {
        UIWindowManager.PushWindow(this, handler);
        OnAssignForeground();
    }

    public void Close()
    {
        UIWindowManager.PopWindow(this);
        OnEnterBackground();
    }

    /// <summary>Shows the window, at first and again when those over it have closed.</summary>
    public virtual void OnAssignForeground()
    {
        if (isShown)
            return;
        State.Reset();
        Node.Active = true;
        m_CanvasGroup.Blocks = true;
        State.StartCoroutineFull(OnFade(true));
    }

    /// <summary>Hides the window, because it was closed or another one takes its place.</summary>
    public virtual void OnEnterBackground()
    {
        if (!isShown)
            return;
        State.Reset();
        m_CanvasGroup.Blocks = false;
        State.StartCoroutineFull(FadeAway());
    }

    /// <summary>Its place in one of the manager's lists.</summary>
    internal LinkedListNode<UIGenericWindow> WindowNode => m_WindowNode ??= new(this);

    protected override void OnCreate()
    {
        m_CanvasGroup ??= Node.Get<Group>() ?? Node.Add<Group>();
        (m_CanvasGroup.Blocks, m_CanvasGroup.Alpha) = (false, 0);
        m_CloseButton?.Click.Add(Close);
    }

    protected override void OnDestroyed() => WindowNode.List?.Remove(WindowNode);

    protected virtual IEnumerator OnFade(bool isOpen) => QXAnimator.TweenAlpha(m_CanvasGroup, isOpen ? 1 : 0, FadeTime);

    // A window that its template stores switched off is created only when it is shown.
    private KSObjectCoroutine State => m_State ??= new(this);

    private IEnumerator FadeAway()
    {
        yield return OnFade(false);
        Node.Active = false;
    }
}
