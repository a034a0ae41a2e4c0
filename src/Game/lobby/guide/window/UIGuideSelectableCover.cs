namespace Quorvex.Game;

/// <summary>Lies over a control and locks it until a guide takes it away.</summary>
public sealed class UIGuideSelectableCover : Component
{
    [Slot] private AnimationClip m_AssignName, m_RemoveName;
    [Slot(Optional = true)] private Sound? m_AssignAudioClip, m_RemoveAudioClip;

    private Control? m_TargetSelectable;

    /// <summary>Lays a copy over the first control of an object. Without one nothing happens.</summary>
    public IEnumerator AssignCover(Node target, bool animate)
    {
        if (target.GetBelow<Control>() is not { } control)
            yield break;
        var cover = this.Instantiate(target);
        cover.m_TargetSelectable = control;
        control.Interactable = false;
        if (animate)
            KSAudioManager.Instance?.PlaySound(m_AssignAudioClip);
        yield return QXAnimation.PlayClip(cover.Node, m_AssignName, 0, animate ? 0 : 1);
    }

    /// <summary>Takes the cover of an object away. The control works again when it has gone.</summary>
    public static IEnumerator RemoveCover(Node target, bool animate)
    {
        if (target.GetBelow<UIGuideSelectableCover>() is not { } cover)
            yield break;
        using var end = new AtEnd(() =>
        {
            cover.m_TargetSelectable?.Interactable = true;
            cover.Node.Destroy();
        });
        if (!animate)
            yield break;
        KSAudioManager.Instance?.PlaySound(cover.m_RemoveAudioClip);
        yield return QXAnimation.PlayClip(cover.Node, cover.m_RemoveName, 0, 0);
    }
}
