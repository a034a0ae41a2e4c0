using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// The effects that go with a unit's behaviour. In its template they stand on "State/SEARCH_MOVE/SearchMove", by state and
/// logic; those of conditions on "State/GLOBAL/HIT", by what happens to the unit.
/// </summary>
internal sealed class StateCues(Node states)
{
    private readonly Dictionary<KSBehavior, KSIPlayEffectAgent[]> agents = [];

    public void Play(KSBehavior logic, Cue moment, Component owner)
    {
        foreach (var agent in Of(logic))
            agent.CheckAndPlay(moment, owner);
    }

    public void Stop(KSBehavior logic, Component owner)
    {
        foreach (var agent in Of(logic))
            agent.Stop(owner);
    }

    private KSIPlayEffectAgent[] Of(KSBehavior logic)
    {
        if (!agents.TryGetValue(logic, out var found))
            agents.Add(logic, found = states.Child(logic.m_State.m_StateID)?.Child(NameOf(logic))?.GetAll<KSIPlayEffectAgent>().ToArray() ?? []);
        return found;
    }

    private static string NameOf(KSBehavior logic) =>
        logic is KSCondLogic condition ? condition.m_Type.ToString() : logic.GetType().Name["KS".Length..^"Logic".Length];
}
