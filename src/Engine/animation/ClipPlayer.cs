namespace Quorvex;

/// <summary>Plays one of its clips at a time on its node, in game time. While the node is off nothing plays.</summary>
public sealed class ClipPlayer : Component
{
    private readonly Playhead head = new();
    private bool isPlaying;

    /// <summary>What it can play. The first is the default.</summary>
    public IReadOnlyList<AnimationClip> Clips { get; set; } = [];

    /// <summary>Plays the default clip from its start at each activation.</summary>
    public bool PlayAutomatically { get; set; } = true;

    /// <summary>1 is the clip's own speed, 0 freezes.</summary>
    public double Rate { get; set; } = 1;

    /// <summary>Starts a clip, also when it is playing; the default where no name is given. Its first pose shows at once.</summary>
    public void Play(string? name = null, double startTime = 0)
    {
        if (!IsActive || Find(name) is not { } clip)
            return;
        head.Start(clip, startTime);
        isPlaying = true;
        clip.Sample(Node, head.Time);
    }

    /// <summary>Leaves everything as it is now.</summary>
    public void Stop()
    {
        head.Stop();
        isPlaying = false;
    }

    /// <summary>Whether this clip plays, or any where no name is given. False at the end of one that plays once.</summary>
    public bool IsPlaying(string? name = null) => isPlaying && (name is null || head.Clip?.Name == name);

    /// <summary>In seconds; 0 when there is no such clip.</summary>
    public double Length(string? name = null) => Find(name)?.Length ?? 0;

    /// <summary>Shows the pose of a clip at a time without playing it.</summary>
    public void Sample(string? name, double time) => Find(name)?.Sample(Node, time);

    protected override void OnActivated()
    {
        if (PlayAutomatically)
            Play();
    }

    protected override void OnDeactivated() => Stop();

    private protected override void OnAnimate()
    {
        if (!isPlaying)
            return;
        head.Advance(Clock.Delta * Rate);
        isPlaying = !head.IsAtEnd;
        head.Clip!.Sample(Node, head.Time);
        // The last pose may switch the node off; what it passed on the way is called all the same.
        head.Fire(Node);
    }

    private AnimationClip? Find(string? name)
    {
        foreach (var clip in Clips)
            if (name is null || clip.Name == name)
                return clip;
        return null;
    }
}
