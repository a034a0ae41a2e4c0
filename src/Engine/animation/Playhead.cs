namespace Quorvex;

/// <summary>Where a player stands in a clip, and which event comes next. Each comes once, however long a frame is.</summary>
internal sealed class Playhead
{
    private long nextEvent, startFrame;

    public AnimationClip? Clip { get; private set; }

    /// <summary>Seconds since the start of the clip, all rounds included.</summary>
    public double Time { get; private set; }

    /// <summary>Changes with each start and stop, so that a walk through events notices them.</summary>
    public int Run { get; private set; }

    public bool IsAtEnd => Clip is null || (Clip.Wrap == ClipWrap.Once && Time >= Clip.Length);

    public void Start(AnimationClip? clip, double time)
    {
        (Clip, Time, startFrame) = (clip, Math.Max(0, time), Clock.Frame);
        if (clip is { Wrap: ClipWrap.Once })
            Time = Math.Min(Time, clip.Length);
        nextEvent = clip?.EventAfter(Time) ?? 0;
        Run++;
    }

    public void Stop() => Run++;

    /// <summary>Goes on, but not in the frame of the start: the first pose is to be seen.</summary>
    public void Advance(double seconds)
    {
        if (Clip is null || startFrame == Clock.Frame)
            return;
        Time += Math.Max(0, seconds);
        if (Clip.Wrap == ClipWrap.Once)
            Time = Math.Min(Time, Clip.Length);
    }

    /// <summary>Calls the operations of all events that time has passed. A handler that starts or stops the clip ends that.</summary>
    public void Fire(Node node)
    {
        for (var run = Run; run == Run && Clip?.MomentOf(nextEvent) <= Time;)
        {
            var due = Clip.EventOf(nextEvent++);
            node.Send(due.Operation, due.Argument);
        }
    }
}
