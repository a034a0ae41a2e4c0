namespace Quorvex.Battle;

/// <summary>Waits for the attack cool-down, then starts an attack.</summary>
public class KSAttackLogic : KSQXBaseLogic
{
    public string m_SearchMoveState { get; init; } = "SEARCH_MOVE";
    public string m_PerformAttackState { get; init; } = "PERFORM_ATTACK";
    public string m_PerformAttackN2FState { get; init; } = "PERFORM_ATTACK_N2F";
    public bool m_FaceingToTarget { get; init; } = true;

    internal override void DoLogic() => throw new NotImplementedException("F behaviour");
}
