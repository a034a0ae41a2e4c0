namespace Quorvex.Game;

/// <summary>How animated windows and panels grow in with a spring and shrink away.</summary>
internal readonly record struct FadeDescriptor(float Start, float End, Func<float, float> EaseType, float Duration)
{
    public static readonly FadeDescriptor FadeIn = new(0.75f, 1, Ease.OutElastic, 0.5f);
    public static readonly FadeDescriptor FadeOut = new(1, 0.25f, Ease.InBack, 0.25f);

    /// <summary>Scales a node by this way times a size; the group is seen from the start of an opening to the end of a closing.</summary>
    public IEnumerator Play(Node? root, Group group, bool isOpen, float size = 1)
    {
        if (root is null)
            yield break;
        if (isOpen)
            group.Alpha = 1;
        yield return QXAnimator.TweenNumberUnscaled(Start * size, End * size, Duration, EaseType, now => root.LocalScale = new(now, now, 1));
        if (!isOpen)
            group.Alpha = 0;
    }
}
