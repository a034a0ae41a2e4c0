using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Waits for a moment in the motion of its owner, which a clip or a figure tells, before it plays.</summary>
public sealed class KSPlayEffectAnimationEventAgent : KSPlayEffectAgent
{
    [Slot] private string m_AnimationID = "", m_String = "";

    private Component? m_AI;
    private Vector3 m_Pos;

    /// <summary>Only remembers for whom to play.</summary>
    public override void CheckAndPlay(Cue type, Component? owner, Vector3 pos)
    {
        if (!Check(type, owner)) return;
        (m_AI, m_Pos) = (owner, pos);
        var figure = (owner as UnitView)?.Figure;
        if ((figure?.Node ?? (owner ?? this).Node.GetBelow<ClipPlayer>()?.Node) is not { } moved) return;
        if (moved.GetAll<KSAnimationEventAgent>().Exists(relay => relay.m_Agent == this)) return;
        var added = moved.Add<KSAnimationEventAgent>();
        added.m_Agent = this;
        figure?.Reached.Add(added.DoAnimationEvent);
    }

    /// <summary>Called by a clip whose player stands on the same node.</summary>
    public void DoAnimationEvent(string key) => DoAnimationEvent(Node, key);

    internal void DoAnimationEvent(Node moved, string key)
    {
        if (Check(Cue.FIRST_DO, m_AI) && key.Equals(m_String, StringComparison.OrdinalIgnoreCase) && (m_AnimationID.Length == 0 || Plays(moved)))
            Play(m_AI, m_Pos);
    }

    protected override void OnCreate() => m_LaunchType = Cue.FIRST_DO;

    private bool Plays(Node moved) => moved.Get<Figure>() is { } figure ? figure.Motion == m_AnimationID
        : moved.Get<ClipPlayer>() is not { } clips || clips.IsPlaying(m_AnimationID);

    /// <summary>Stands beside what moves and hands its moments on.</summary>
    public sealed class KSAnimationEventAgent : Component
    {
        internal KSPlayEffectAnimationEventAgent? m_Agent;

        public void DoAnimationEvent(string key) => m_Agent.Live()?.DoAnimationEvent(Node, key);
    }
}
