namespace Quorvex.Battle;

/// <summary>Waits for the attack cool-down, then starts an attack.</summary>
public class KSAttackLogic : KSQXBaseLogic
{
    public string m_SearchMoveState { get; init; } = "SEARCH_MOVE";
    public string m_PerformAttackState { get; init; } = "PERFORM_ATTACK";
    public string m_PerformAttackN2FState { get; init; } = "PERFORM_ATTACK_N2F";
    public bool m_FaceingToTarget { get; init; } = true;

    internal override void DoLogic()
    {
        if (FightableTarget() is not { } target)
        {
            m_QXAI.ChangeState(m_SearchMoveState);
            return;
        }
        FollowVehicle();
        if (!m_QXAI.CheckAttackRange(target, FInt32.Zero))
        {
            m_QXAI.ChangeState(m_SearchMoveState);
            return;
        }
        if (m_FaceingToTarget) m_QXAI.FacingTo(target);
        if (m_QXAI.mHitCount > 0) return;
        ChooseTarget();
        m_QXAI.ChangeState(m_QXAI.Buffs.HasRangeBuff() != 0 ? m_PerformAttackN2FState : m_PerformAttackState);
    }

    /// <summary>The last moment to take another target for the attack.</summary>
    private protected virtual void ChooseTarget() { }
}
