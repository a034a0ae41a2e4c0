namespace Quorvex.Game;

/// <summary>
/// A window that springs in. Its frame has to be the <c>AnimationRoot</c>, or it is never seen. A page fades: springing, it
/// would show its edges.
/// </summary>
public class UIAnimatedWindow : UIGenericWindow
{
    [Slot] protected Node AnimationRoot;

    /// <summary>For windows that are as high as their content.</summary>
    protected float Height
    {
        get => ((UiNode)AnimationRoot).Size.Y;
        set => ((UiNode)AnimationRoot).Size = ((UiNode)AnimationRoot).Size with { Y = value };
    }

    protected override IEnumerator OnFade(bool isOpen) => m_Style == WindowStyles.FullScreen ? base.OnFade(isOpen)
        : (isOpen ? FadeDescriptor.FadeIn : FadeDescriptor.FadeOut).Play(AnimationRoot, m_CanvasGroup, isOpen);
}
