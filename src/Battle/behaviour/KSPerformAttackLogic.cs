namespace Quorvex.Battle;

/// <summary>One attack: its hit, its cool-down and its skills.</summary>
public sealed class KSPerformAttackLogic : KSQXBaseLogic
{
    public string m_SearchMoveState { get; init; } = "SEARCH_MOVE";
    public string m_WaitingAttackState { get; init; } = "WAITING_ATTACK";
    public bool m_FaceingToTarget { get; init; } = true;

    internal override void FirstDo() => throw new NotImplementedException("F behaviour");

    internal override void DoLogic() => throw new NotImplementedException("F behaviour");
}
