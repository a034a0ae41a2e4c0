namespace Quorvex.Battle;

/// <summary>Faces the enemy's side at first.</summary>
public sealed class KSStandRotLogic : KSQXBaseLogic
{
    [View] private bool m_InitRotate;

    internal override void FirstDo()
    {
        base.FirstDo();
        if (m_InitRotate || m_QXAI.Companions.isPassenger) return;
        m_InitRotate = true;
        Sim.View.Faced(m_QXAI, m_QXAI.Side == 1 ? FVector3.Back : FVector3.Forward);
    }
}
