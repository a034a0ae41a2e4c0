namespace Quorvex.Battle;

/// <summary>Looks for a target without moving.</summary>
public sealed class KSRoyalTowerSearchLogic : KSSearchLogic
{
    public string m_WaitingAttackState { get; init; } = "WAITING_ATTACK";

    internal override void DoLogic()
    {
        FollowVehicle();
        AttackFromHere(m_WaitingAttackState);
    }
}
