namespace Quorvex.Battle;

/// <summary>An actor: its states, of which one runs beside "GLOBAL".</summary>
public abstract class KSAI
{
    public const string m_InitialStateID = "POP";
    public const string m_GlobalStateID = "GLOBAL";

    private bool m_CurrentStateNeedFirstDo, m_GlobalStateNeedFirstDo;

    public IReadOnlyList<KSState> States { get; private set; } = [];
    public KSState? CurrentState { get; private set; }
    [Cache] public KSState? GlobalState { get; private set; }

    /// <summary>Whether the current state has a logic of that kind: pushed and frozen are known by theirs.</summary>
    public bool IsIn<T>() where T : KSBehavior
    {
        if (CurrentState is not { } state) return false;
        for (var i = 0; i < state.LoopLogic.Count; i++)
            if (state.LoopLogic[i] is T)
                return true;
        return false;
    }

    /// <summary>Tells the conditions of the "GLOBAL" state that something happened to the actor.</summary>
    internal void GlobalStateCheckCondition(KSCondLogic.CondType type, int id)
    {
        if (GlobalState is not { } state) return;
        for (var i = 0; i < state.LoopLogic.Count; i++)
            if (state.LoopLogic[i] is KSCondLogic { Enabled: true } condition)
                condition.CheckCondition(type, id);
    }

    private protected void Take(KSState[] states)
    {
        States = states;
        foreach (var state in states)
            state.Register();
    }

    /// <summary>Chooses the first states; they begin with the next frame.</summary>
    private protected void Begin()
    {
        CurrentState = FindState(m_InitialStateID);
        GlobalState = FindState(m_GlobalStateID);
        m_CurrentStateNeedFirstDo = CurrentState is not null;
        m_GlobalStateNeedFirstDo = GlobalState is not null;
    }

    /// <summary>Enters the first states, once.</summary>
    private protected void EnterStates()
    {
        if (m_CurrentStateNeedFirstDo)
        {
            m_CurrentStateNeedFirstDo = false;
            CurrentState?.FirstDo();
        }
        if (m_GlobalStateNeedFirstDo)
        {
            m_GlobalStateNeedFirstDo = false;
            GlobalState?.FirstDo();
        }
    }

    /// <returns>False for an actor without a state of that name, which stays where it is.</returns>
    private protected bool TryEnter(string id)
    {
        if (FindState(id) is not { } state) return false;
        CurrentState?.FinalDo();
        CurrentState = state;
        state.FirstDo();
        m_CurrentStateNeedFirstDo = false;
        return true;
    }

    private protected void VisitStates<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(CurrentState), CurrentState?.m_StateID);
        v.Value(nameof(m_CurrentStateNeedFirstDo), m_CurrentStateNeedFirstDo);
        v.Value(nameof(m_GlobalStateNeedFirstDo), m_GlobalStateNeedFirstDo);
        for (var i = 0; i < States.Count; i++)
            States[i].Visit(ref v);
    }

    private KSState? FindState(string id)
    {
        for (var i = 0; i < States.Count; i++)
            if (States[i].m_StateID == id)
                return States[i];
        return null;
    }
}
