namespace Quorvex.Battle;

/// <summary>Waits in "GLOBAL" for something to happen to the unit, and then changes its state.</summary>
public class KSCondLogic : KSQXBaseLogic
{
    public enum CondType { INITIAL, HIT, DEATH, CAST, PUSHBACK, FROZEN, RIDE, DRIFT }

    public CondType m_Type { get; init; }
    public string m_NextState { get; init; } = "";

    internal override void FirstDo() { }
    internal override void FinalDo() { }

    /// <param name="id">The skill of a cast.</param>
    internal virtual void CheckCondition(CondType type, int id)
    {
        if (type != m_Type) return;
        Sim.View.LogicCue(this, Cue.FIRST_DO);
        Sim.View.LogicCueStop(this);
        Sim.View.LogicCue(this, Cue.FINAL_DO);
        if (m_NextState.Length > 0) m_QXAI.ChangeState(m_NextState);
    }
}
