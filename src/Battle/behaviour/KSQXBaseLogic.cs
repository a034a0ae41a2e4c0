namespace Quorvex.Battle;

/// <summary>Base of the units' logics: tells the view its moments.</summary>
public abstract class KSQXBaseLogic : KSBehavior
{
    [Cache] public KSQuorvexAI m_QXAI { get; private set; } = null!;
    protected BattleSim Sim => m_QXAI.Sim;

    /// <summary>The side that the unit fights.</summary>
    protected int mEnemySide => m_QXAI.Side ^ 1;

    internal override void Register(KSQuorvexAI unit, KSState state)
    {
        base.Register(unit, state);
        m_QXAI = unit;
    }

    internal override void FirstDo() => Sim.View.LogicCue(this, Cue.FIRST_DO);

    internal override void FinalDo()
    {
        Sim.View.LogicCueStop(this);
        Sim.View.LogicCue(this, Cue.FINAL_DO);
    }

    internal override void WillBeDestroy() => Sim.View.LogicCueStop(this);
}
