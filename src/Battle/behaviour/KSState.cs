namespace Quorvex.Battle;

/// <summary>A named state of one unit: its logics in order.</summary>
public sealed class KSState
{
    private readonly KSBehavior[] m_LoopLogic;

    internal KSState(KSQuorvexAI unit, StateDef def)
    {
        AI = unit;
        Def = def;
        m_LoopLogic = new KSBehavior[def.Logics.Count];
        for (var i = 0; i < m_LoopLogic.Length; i++)
            m_LoopLogic[i] = def.Logics[i].Copy();
    }

    public KSQuorvexAI AI { get; }
    public StateDef Def { get; }
    public string m_StateID => Def.ID;
    public IReadOnlyList<KSBehavior> LoopLogic => m_LoopLogic;

    /// <summary>For the view's own object.</summary>
    [View] public object? Tag { get; set; }

    internal void Register()
    {
        foreach (var logic in m_LoopLogic)
            logic.Register(AI, this);
    }

    internal void FirstDo()
    {
        AI.Sim.View.StateEntered(AI, this);
        foreach (var logic in m_LoopLogic)
            if (logic.Enabled)
                logic.FirstDo();
    }

    /// <summary>A frame. A logic that changes the unit's state does not end this round.</summary>
    internal void Do()
    {
        foreach (var logic in m_LoopLogic)
            if (logic.Enabled)
                logic.DoLogic();
    }

    internal void FinalDo()
    {
        foreach (var logic in m_LoopLogic)
            if (logic.Enabled)
                logic.FinalDo();
    }

    internal void WillBeDestroy()
    {
        foreach (var logic in m_LoopLogic)
            logic.WillBeDestroy();
    }

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Begin(m_StateID);
        for (var i = 0; i < m_LoopLogic.Length; i++)
        {
            v.Begin("logic", i);
            m_LoopLogic[i].Visit(ref v);
            v.End();
        }
        v.End();
    }
}
