namespace Quorvex.Battle;

/// <summary>Stands until a target comes near enough to alert the unit.</summary>
public sealed class KSDevilSearchStandLogic : KSQXBaseLogic
{
    public string m_SearchMoveState { get; init; } = "SEARCH_MOVE";

    internal override void DoLogic() => throw new NotImplementedException("F behaviour");
}
