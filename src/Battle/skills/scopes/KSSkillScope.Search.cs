namespace Quorvex.Battle;

public partial class KSSkillScope
{
    /// <summary>Adds the units around a point, of the players that the side names. May roll dice for a random opponent.</summary>
    internal void SearchTarget(List<KSQuorvexAI> result, TARGET_SIDE_TYPE targetSide, FVector3 point, FInt32 radius) =>
        throw new NotImplementedException("G skills");

    internal void SearchTarget(List<KSQuorvexAI> result, FVector3 point, FInt32 radius, QXBattlePlayerID playerID) =>
        throw new NotImplementedException("G skills");
}
