namespace Quorvex.Game;

/// <summary>Shows and hides like an animated window, but stands in its place on a page and not among the windows.</summary>
public class UIAnimatedPanel : UIFadingFrame
{
    [Slot] protected bool m_InvativeOnHide;
    [Slot(Optional = true)] protected Node? AnimationRoot;

    public void Show() => isShown = true;

    public void Close() => isShown = false;

    protected override bool IsOffWhenHidden => m_InvativeOnHide;

    protected override IEnumerator OnFade(bool isOpen) =>
        (isOpen ? FadeDescriptor.FadeIn : FadeDescriptor.FadeOut).Play(AnimationRoot, m_CanvasGroup, isOpen);
}
