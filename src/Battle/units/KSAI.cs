namespace Quorvex.Battle;

/// <summary>An actor: its states, of which one runs beside "GLOBAL", and its buffs.</summary>
public abstract class KSAI
{
    public const string m_InitialStateID = "POP";
    public const string m_GlobalStateID = "GLOBAL";

    private readonly List<KSQXBuff> m_BuffList = [];

    public IReadOnlyList<KSState> States { get; private protected set; } = [];
    public KSState? CurrentState { get; private protected set; }
    [Cache] public KSState? GlobalState { get; private protected set; }

    /// <summary>In the order in which they were bound. Ended ones stay until the next buff pass.</summary>
    public IReadOnlyList<KSQXBuff> buffList => m_BuffList;
    internal List<KSQXBuff> Buffs => m_BuffList;

    /// <summary>Whether the current state has a logic of that kind: pushed and frozen are known by theirs.</summary>
    public bool IsIn<T>() where T : KSBehavior
    {
        if (CurrentState is not { } state) return false;
        for (var i = 0; i < state.LoopLogic.Count; i++)
            if (state.LoopLogic[i] is T)
                return true;
        return false;
    }

    public KSState? FindState(string id)
    {
        for (var i = 0; i < States.Count; i++)
            if (States[i].m_StateID == id)
                return States[i];
        return null;
    }
}
