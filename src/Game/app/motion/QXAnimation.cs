namespace Quorvex.Game;

/// <summary>
/// Plays one clip at a time on its node, blended over from the one before. It moves only while a routine yields it or steps
/// it, in real time, so it also plays while the game stands still.
/// </summary>
public sealed class QXAnimation : Component, IEnumerator
{
    private AnimationClip? previous, current;
    private double previousTime, time, m_TransitionTime, m_ElapsedTime;

    public bool isAnimating => current is { } clip &&
        (clip.Wrap != ClipWrap.Once || time < clip.Length || m_ElapsedTime < m_TransitionTime);

    public object? Current => null;

    /// <summary>Plays a clip on an object, which gets this component where it lacks it.</summary>
    public static QXAnimation PlayClip(Node obj, AnimationClip clip, double transitionTime, double normalizedTime)
    {
        var player = obj.Get<QXAnimation>() ?? obj.Add<QXAnimation>();
        player.PlayClip(clip, transitionTime, normalizedTime);
        return player;
    }

    /// <param name="clip">Its first pose shows at the next step.</param>
    /// <param name="transitionTime">Seconds to blend over from the clip before.</param>
    /// <param name="normalizedTime">The part of its length to start at; 1 shows the last pose.</param>
    public void PlayClip(AnimationClip clip, double transitionTime, double normalizedTime)
    {
        (previous, previousTime) = transitionTime > 0 ? (current, time) : (null, 0);
        (current, time) = (clip, clip.Length * Math.Max(0, normalizedTime));
        m_TransitionTime = previous is null ? 0 : transitionTime;
        m_ElapsedTime = 0;
    }

    public bool MoveNext()
    {
        if (current is null)
            return false;
        var delta = Clock.RealDelta;
        m_ElapsedTime += delta;
        time += delta;
        previousTime += delta;
        var weight = m_TransitionTime > 0 ? (float)Math.Min(1, m_ElapsedTime / m_TransitionTime) : 1;
        if (weight < 1)
            previous?.Sample(Node, previousTime);
        current.Sample(Node, time, weight);
        return isAnimating;
    }

    public void Reset() => throw new NotSupportedException();

    protected override void OnDeactivated() => previous = current = null;
}
