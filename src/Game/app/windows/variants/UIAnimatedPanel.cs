using System.Collections;

namespace Quorvex.Game;

/// <summary>Shows and hides like an animated window, but stands in its place on a page and not among the windows.</summary>
public class UIAnimatedPanel : Component
{
    /// <summary>Its node's own unless the template names another.</summary>
    [Slot(Optional = true)] protected Group m_CanvasGroup;

    [Slot] protected bool m_InvativeOnHide;
    [Slot(Optional = true)] protected Node? AnimationRoot;

    private KSObjectCoroutine? m_State;

    public bool isShown => Node.Active && m_CanvasGroup.Blocks;

    public bool isAnimating => isShown && State.IsRunning;

    public void Show() => OnAssignForeground();

    public void Close() => OnEnterBackground();

    public virtual void OnAssignForeground()
    {
        if (isShown)
            return;
        State.Reset();
        if (m_InvativeOnHide)
            Node.Active = true;
        m_CanvasGroup.Blocks = true;
        State.StartCoroutineFull(OnFade(true));
    }

    public virtual void OnEnterBackground()
    {
        if (!isShown)
            return;
        State.Reset();
        m_CanvasGroup.Blocks = false;
        State.StartCoroutineFull(OnFade(false));
    }

    protected override void OnCreate()
    {
        m_CanvasGroup ??= Node.Get<Group>() ?? Node.Add<Group>();
        (m_CanvasGroup.Blocks, m_CanvasGroup.Alpha) = (false, 0);
    }

    protected virtual IEnumerator OnFade(bool isOpen)
    {
        yield return (isOpen ? FadeDescriptor.FadeIn : FadeDescriptor.FadeOut).Play(AnimationRoot, m_CanvasGroup, isOpen);
        if (!isOpen && m_InvativeOnHide)
            Node.Active = false;
    }

    private KSObjectCoroutine State => m_State ??= new(this);
}
