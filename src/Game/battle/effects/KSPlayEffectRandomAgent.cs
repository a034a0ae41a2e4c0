using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Hands the moment on to one of a group.</summary>
public sealed class KSPlayEffectRandomAgent : KSIPlayEffectAgent
{
    /// <summary>Holds the agents of the group.</summary>
    [Slot(Optional = true)] private Node? m_Group;

    private List<KSIPlayEffectAgent> m_List = [];

    public override void CheckAndPlay(Cue type, Component? owner, Vector3 pos)
    {
        if (Check(type, owner)) RandomPlay(type, owner, pos);
    }

    public override void Play(Component? owner, Vector3 pos) { }

    protected override void OnCreate() => m_List = m_Group?.GetAll<KSIPlayEffectAgent>() ?? [];

    private void RandomPlay(Cue type, Component? owner, Vector3 pos)
    {
        if (m_List.Count > 0 && m_List[Rnd.Range(0, m_List.Count)] is var chosen && chosen != this) chosen.CheckAndPlay(type, owner, pos);
    }
}
