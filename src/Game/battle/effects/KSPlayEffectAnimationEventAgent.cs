using System.Numerics;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Waits for an event of its owner's clip before it plays.</summary>
public sealed class KSPlayEffectAnimationEventAgent : KSPlayEffectAgent
{
    [Slot] private string m_AnimationID = "";
    [Slot] private string m_String = "";

    private Component? m_AI;
    private Vector3 m_Pos;

    /// <summary>Only remembers for whom to play.</summary>
    public override void CheckAndPlay(Cue type, Component? owner, Vector3 pos)
    {
        if (!Check(type, owner)) return;
        (m_AI, m_Pos) = (owner, pos);
        if ((owner ?? this).Node.GetBelow<ClipPlayer>() is not { } player) return;
        if (player.Node.GetAll<KSAnimationEventAgent>().Exists(relay => relay.m_Agent == this)) return;
        var added = player.Node.Add<KSAnimationEventAgent>();
        (added.m_Agent, added.m_Animation) = (this, player);
    }

    /// <summary>Called by a clip whose player stands on the same node.</summary>
    public void DoAnimationEvent(string key) => DoAnimationEvent(Node.Get<ClipPlayer>(), key);

    internal void DoAnimationEvent(ClipPlayer? animation, string key)
    {
        if (Check(Cue.FIRST_DO, m_AI) && key.Equals(m_String, StringComparison.OrdinalIgnoreCase) &&
            (animation is null || m_AnimationID.Length == 0 || animation.IsPlaying(m_AnimationID)))
            Play(m_AI, m_Pos);
    }

    protected override void OnCreate() => m_LaunchType = Cue.FIRST_DO;

    /// <summary>Stands beside the owner's clips and hands their events on.</summary>
    public sealed class KSAnimationEventAgent : Component
    {
        internal KSPlayEffectAnimationEventAgent? m_Agent;
        internal ClipPlayer? m_Animation;

        public void DoAnimationEvent(string key) => m_Agent.Live()?.DoAnimationEvent(m_Animation, key);
    }
}
