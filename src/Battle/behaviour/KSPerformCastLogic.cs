namespace Quorvex.Battle;

/// <summary>One cast, as long as its clip.</summary>
public sealed class KSPerformCastLogic : KSQXBaseLogic
{
    public string m_SearchMoveState { get; init; } = "SEARCH_MOVE";
    public bool m_FaceingToTarget { get; init; } = true;

    internal override void FirstDo() => throw new NotImplementedException("F behaviour");

    internal override void DoLogic() => throw new NotImplementedException("F behaviour");
}
