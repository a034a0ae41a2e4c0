namespace Quorvex.Battle;

/// <summary>Looks and walks like everybody, but stands still once nothing is left to fight.</summary>
public sealed class KSDevilSearchMoveLogic : KSQXBaseLogic
{
    public string m_IdleState { get; init; } = "READY";
    public string m_WaitingAttackState { get; init; } = "WAITING_ATTACK";

    internal override void DoLogic() => throw new NotImplementedException("F behaviour");
}
