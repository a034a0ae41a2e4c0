using System.Runtime.InteropServices;

namespace Quorvex.Battle;

/// <summary>
/// Finds ways over the grid. Of equally short ones the order of the search decides, so that order is part of what all clients
/// share. Whoever hunts asks in every frame, and the answer depends on the cells alone: it is kept until a building comes or goes.
/// </summary>
internal sealed partial class Pathfinding(KSBattleGrid grid)
{
    private const int MostWays = 1024;
    private const int MostPoints = 6 * 1024;
    private const int StepCost = 10;

    private static readonly (int X, int Y)[] Neighbours = [(-1, -1), (-1, 0), (-1, 1), (0, -1), (0, 1), (1, -1), (1, 0), (1, 1)];

    /// <summary>A body above this radius does not fit through a gap of one cell.</summary>
    private static readonly FInt32 bigUnitRadius = new(0.5125f);

    private readonly Node?[] nodes = Node.Build(grid);
    private readonly Heap openSet = new(grid.Width * grid.Height);
    private readonly Dictionary<long, (int Start, int Count)> ways = new(MostWays);
    private readonly List<FVector3> points = new(MostPoints);
    private int version;
    private int closedID;

    /// <summary>Fills in the points of the way; none when there is no way, or none is needed.</summary>
    public void FindPath(FVector3 start, FVector3 end, FInt32 colliderRadius, List<FVector3> waypoints)
    {
        waypoints.Clear();
        var (from, to) = (IndexOf(start), IndexOf(end));
        var isBig = colliderRadius > bigUnitRadius;
        if (version != grid.Version || ways.Count == MostWays || points.Count + nodes.Length > MostPoints) Forget();
        var key = ((long)from * nodes.Length + to) * 2 + (isBig ? 1 : 0);
        ref var way = ref CollectionsMarshal.GetValueRefOrAddDefault(ways, key, out var isKnown);
        if (!isKnown) way = Search(nodes[from], nodes[to], isBig);
        waypoints.AddRange(CollectionsMarshal.AsSpan(points).Slice(way.Start, way.Count));
    }

    private void Forget()
    {
        ways.Clear();
        points.Clear();
        version = grid.Version;
    }

    private (int Start, int Count) Search(Node? start, Node? target, bool isBig)
    {
        if (start is null || target is null) return default;
        closedID++;
        openSet.Clear();
        start.gCost = 0;
        openSet.Add(start);
        while (openSet.Count > 0)
        {
            var node = openSet.RemoveFirst();
            node.closedID = closedID;
            if (node == target) return RetracePath(start, target);
            foreach (var (dx, dy) in Neighbours)
            {
                if (NodeAt(node.gridX + dx, node.gridY + dy) is not { } next || next.closedID == closedID) continue;
                if (next != target && !CheckWalkable(next, isBig)) continue;
                var cost = node.gCost + HeuristicCostEstimate(dx, dy) + next.movementPenalty;
                var isOpen = openSet.Contains(next);
                if (isOpen && cost >= next.gCost) continue;
                next.Reach(node, cost, HeuristicCostEstimate(target.gridX - next.gridX, target.gridY - next.gridY));
                if (isOpen) openSet.UpdateItem(next);
                else openSet.Add(next);
            }
        }
        return default;
    }

    private bool CheckWalkable(Node node, bool isBig)
    {
        if (grid.CheckGrid(node.gridY, node.gridX, KSBattleGrid.NotWalkable)) return false;
        if (!isBig) return true;
        foreach (var (dx, dy) in Neighbours)
        {
            var (x, y) = (node.gridX + dx, node.gridY + dy);
            if (grid.Contains(x, y) && grid.CheckGrid(y, x, KSBattleGrid.NotWalkable)) return false;
        }
        return true;
    }

    /// <summary>Keeps the first cell after the start, those where the way turns, and the goal.</summary>
    private (int Start, int Count) RetracePath(Node start, Node target)
    {
        var first = points.Count;
        var direction = (0, 0);
        for (var node = target; node != start; node = node.parent)
        {
            var back = (node.parent.gridX - node.gridX, node.parent.gridY - node.gridY);
            if (back != direction || node.parent == start) points.Add(node.worldPosition);
            direction = back;
        }
        points.Reverse(first, points.Count - first);
        return (first, points.Count - first);
    }

    /// <summary>Ten times the distance: 10 for a step, 14 for a slanting one.</summary>
    private static int HeuristicCostEstimate(int dx, int dy) => dx == 0 || dy == 0
        ? StepCost * (Math.Abs(dx) + Math.Abs(dy))
        : (int)MathF.Round((float)(MathF.Sqrt(dx * dx + dy * dy) * StepCost));

    private Node? NodeAt(int x, int y) => grid.Contains(x, y) ? nodes[y * grid.Width + x] : null;

    private int IndexOf(FVector3 point)
    {
        var cell = grid.FPointToGrid(point);
        return cell.y * grid.Width + cell.x;
    }
}
