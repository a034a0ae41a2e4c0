namespace Quorvex.Battle;

/// <summary>Looks for a target from inside a vehicle.</summary>
public sealed class KSRideSearchLogic : KSQXBaseLogic
{
    public string m_SearchMoveState { get; init; } = "SEARCH_MOVE";
    public string m_WaitingAttackState { get; init; } = "RIDE_WAITING_ATTACK";

    internal override void DoLogic() => throw new NotImplementedException("F behaviour");
}
