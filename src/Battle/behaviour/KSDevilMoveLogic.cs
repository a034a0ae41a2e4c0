namespace Quorvex.Battle;

/// <summary>Follows the path that the unit was sent on, to its end.</summary>
public sealed class KSDevilMoveLogic : KSQXBaseLogic
{
    public string m_IdleState { get; init; } = "READY";

    internal override void FirstDo()
    {
        base.FirstDo();
        Sim.View.BossMarker(m_QXAI, true);
    }

    internal override void DoLogic()
    {
        if (!m_QXAI.Walk.PathMove()) m_QXAI.ChangeState(m_IdleState);
    }

    internal override void FinalDo()
    {
        base.FinalDo();
        Sim.View.BossMarker(m_QXAI, false);
    }
}
