namespace Quorvex.Battle;

/// <summary>Finds ways over the grid, and keeps them until a building comes or goes.</summary>
internal sealed class Pathfinding(KSBattleGrid grid)
{
    /// <summary>Fills in the points of the way; none when there is no way, or none is needed.</summary>
    public void FindPath(FVector3 start, FVector3 end, FInt32 colliderRadius, List<FVector3> waypoints) =>
        throw new NotImplementedException($"D field {grid}");
}
