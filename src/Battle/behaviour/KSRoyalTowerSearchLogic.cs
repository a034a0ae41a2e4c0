namespace Quorvex.Battle;

/// <summary>Looks for a target without moving.</summary>
public sealed class KSRoyalTowerSearchLogic : KSQXBaseLogic
{
    public string m_WaitingAttackState { get; init; } = "WAITING_ATTACK";

    internal override void DoLogic() => throw new NotImplementedException("F behaviour");
}
