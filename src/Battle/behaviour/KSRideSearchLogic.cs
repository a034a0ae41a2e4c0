namespace Quorvex.Battle;

/// <summary>Looks for a target from inside a vehicle.</summary>
public sealed class KSRideSearchLogic : KSSearchLogic
{
    public string m_SearchMoveState { get; init; } = "SEARCH_MOVE";
    public string m_WaitingAttackState { get; init; } = "RIDE_WAITING_ATTACK";

    internal override void DoLogic()
    {
        if (Live(m_QXAI.Companions.mVehicle) is null)
        {
            m_QXAI.ChangeState(m_SearchMoveState);
            return;
        }
        FollowVehicle();
        AttackFromHere(m_WaitingAttackState);
    }
}
