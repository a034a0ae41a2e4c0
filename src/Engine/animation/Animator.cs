namespace Quorvex;

/// <summary>
/// Goes from state to state as its parameters tell, each state with a clip, in game time. It begins anew at every
/// activation; parameters keep their values, but triggers set while it is off are dropped.
/// </summary>
public sealed class Animator : Component
{
    private readonly Playhead head = new();
    private readonly PoseBlender poses = new();
    private readonly Dictionary<string, double> values = [];
    private AnimatorState? state;
    private double blend, blended;
    private bool isResting;

    public IReadOnlyList<AnimatorState> States { get; set; } = [];

    /// <summary>Looked through in this order once a frame, those from any state first.</summary>
    public IReadOnlyList<AnimatorTransition> Transitions { get; set; } = [];

    /// <summary>Parameters that stay set until a transition uses them.</summary>
    public IReadOnlyList<string> Triggers { get; set; } = [];

    /// <summary>Parameters that are on or off.</summary>
    public IReadOnlyList<string> Flags { get; set; } = [];

    /// <summary>Parameters with whole numbers.</summary>
    public IReadOnlyList<string> Ints { get; set; } = [];

    /// <summary>Parameters that set the time of a state.</summary>
    public IReadOnlyList<string> Floats { get; set; } = [];

    /// <summary>The name of the first state; without one it is the first of all.</summary>
    public string Start { get; set; } = "";

    /// <summary>1 is the clips' own speed, 0 freezes.</summary>
    public double Rate { get; set; } = 1;

    /// <summary>The name of the current state; empty before the first activation.</summary>
    public string State => state?.Name ?? "";

    /// <summary>Of the current state, in seconds.</summary>
    public double Length => state?.Clip.Length ?? 0;

    public bool IsLooping => state is { Clip.Wrap: not ClipWrap.Once };

    /// <summary>The time in the current state as a part of its length: 1 is the end, loops go on beyond.</summary>
    public double NormalizedTime => Length > 0 ? head.Time / Length : 1;

    /// <summary>One state is changing over to the next, or will at the next check.</summary>
    public bool InTransition => IsActive && (blended < blend || Due() is not null);

    public void SetTrigger(string name)
    {
        if (IsActive && Triggers.Contains(name))
            values[name] = 1;
    }

    /// <summary>Takes back a trigger that no transition has used yet.</summary>
    public void Reset(string trigger)
    {
        if (Triggers.Contains(trigger))
            values[trigger] = 0;
    }

    public void Set(string flag, bool value)
    {
        if (Flags.Contains(flag))
            values[flag] = value ? 1 : 0;
    }

    /// <summary>Sets a whole number, or a float that is the time of a state.</summary>
    public void Set(string name, double value)
    {
        if (Ints.Contains(name) || Floats.Contains(name))
            values[name] = value;
    }

    /// <summary>The value of a parameter; triggers and flags that are set have 1.</summary>
    public double Get(string name) => values.GetValueOrDefault(name);

    /// <summary>Starts a state at once, without blending.</summary>
    /// <param name="name">Of the state; when there is none nothing happens.</param>
    /// <param name="time">The part of its length to start at.</param>
    public void Play(string name, double time = 0)
    {
        if (IsActive && Find(name) is { } next)
            Enter(next, time, 0);
    }

    protected override void OnActivated()
    {
        if ((Start.Length > 0 ? Find(Start) : States.Count > 0 ? States[0] : null) is { } first)
            Enter(first, 0, 0);
    }

    protected override void OnDeactivated() => head.Stop();

    private protected override void OnAnimate()
    {
        if (state is null)
            return;
        Move(state);
        if (IsActive && Due() is { } way)
        {
            foreach (var condition in way.Conditions)
                Reset(condition.Parameter);
            Enter(Find(way.To)!, 0, way.Blend);
        }
    }

    private void Move(AnimatorState now)
    {
        if (now.Time is not null)
            head.Start(now.Clip, Get(now.Time) * now.Clip.Length);
        else
            head.Advance(Clock.Delta * Rate);
        blended = Math.Min(blend, blended + Clock.Delta * Rate);
        var rests = head.IsAtEnd && now.Time is null && blended >= blend;
        if (!rests || !isResting)
            Pose();
        isResting = rests;
        if (now.Time is not null)
            return;
        var run = head.Run;
        head.Fire(Node);
        if (head.Run == run && head.IsAtEnd && now.Next is not null && Find(now.Next) is { } next && next != now)
            Enter(next, 0, 0);
    }

    private void Enter(AnimatorState next, double time, double over)
    {
        (state, blend, blended, isResting) = (next, over, 0, false);
        head.Start(next.Clip, (next.Time is null ? time : Get(next.Time)) * next.Clip.Length);
        poses.Enter(Node, next.Clip);
        Pose();
    }

    private void Pose() => poses.Apply(Node, head.Clip!.Inside(head.Time), blend > 0 ? (float)(blended / blend) : 1);

    /// <summary>The transition whose turn it is. One that no trigger starts never leads to where it is.</summary>
    private AnimatorTransition? Due()
    {
        for (var own = 0; own < 2; own++)
            for (var i = 0; i < Transitions.Count; i++)
                if (Transitions[i] is var way && (own == 0 ? way.From is null : way.From == state?.Name) && Holds(way, out var hasTrigger) &&
                    (hasTrigger || way.To != state?.Name) && Find(way.To) is not null)
                    return way;
        return null;
    }

    private bool Holds(AnimatorTransition way, out bool hasTrigger)
    {
        hasTrigger = false;
        foreach (var condition in way.Conditions)
        {
            if (!condition.Holds(Get(condition.Parameter)))
                return false;
            hasTrigger |= Triggers.Contains(condition.Parameter);
        }
        return true;
    }

    private AnimatorState? Find(string name)
    {
        for (var i = 0; i < States.Count; i++)
            if (States[i].Name == name)
                return States[i];
        return null;
    }
}
