using System.Runtime.InteropServices;

namespace Quorvex.Battle;

/// <summary>
/// Finds ways over the grid. Of equally short ones the order of the search decides, so that order is part of what all clients
/// share. Whoever hunts asks in every frame, and the answer depends on the cells alone: it is kept until a building comes or goes.
/// </summary>
internal sealed class Pathfinding(KSBattleGrid grid)
{
    private const int MostWays = 1024;
    private const int MostPoints = 6 * 1024;
    private const int Straight = 10;

    private static readonly (int X, int Y)[] Around = [(-1, -1), (-1, 0), (-1, 1), (0, -1), (0, 1), (1, -1), (1, 0), (1, 1)];

    /// <summary>A body above this radius does not fit through a gap of one cell.</summary>
    private static readonly FInt32 bigUnitRadius = new(0.5125f);

    private readonly Node?[] _nodes = Node.Build(grid);
    private readonly OpenSet _open = new(grid.Width * grid.Height);
    private readonly Dictionary<long, (int Start, int Count)> _ways = new(MostWays);
    private readonly List<FVector3> _points = new(MostPoints);
    private int _version;
    private int _search;

    /// <summary>Fills in the points of the way; none when there is no way, or none is needed.</summary>
    public void FindPath(FVector3 start, FVector3 end, FInt32 colliderRadius, List<FVector3> waypoints)
    {
        waypoints.Clear();
        var (from, to) = (IndexOf(start), IndexOf(end));
        var isBig = colliderRadius > bigUnitRadius;
        if (_version != grid.Version || _ways.Count == MostWays || _points.Count + _nodes.Length > MostPoints) Forget();
        ref var way = ref CollectionsMarshal.GetValueRefOrAddDefault(_ways, ((long)from * _nodes.Length + to) * 2 + (isBig ? 1 : 0), out var isKnown);
        if (!isKnown) way = Search(_nodes[from], _nodes[to], isBig);
        waypoints.AddRange(CollectionsMarshal.AsSpan(_points).Slice(way.Start, way.Count));
    }

    private void Forget()
    {
        _ways.Clear();
        _points.Clear();
        _version = grid.Version;
    }

    private (int Start, int Count) Search(Node? start, Node? target, bool isBig)
    {
        if (start is null || target is null) return default;
        _search++;
        _open.Clear();
        start.Parent = start;
        start.Cost = 0;
        _open.Add(start);
        while (_open.Count > 0)
        {
            var node = _open.RemoveFirst();
            node.ClosedBy = _search;
            if (node == target) return Trace(start, target);
            foreach (var (dx, dy) in Around)
            {
                if (NodeAt(node.X + dx, node.Y + dy) is not { } next || next.ClosedBy == _search) continue;
                if (next != target && !IsWalkable(next, isBig)) continue;
                var cost = node.Cost + Estimate(dx, dy) + next.Penalty;
                var isOpen = _open.Contains(next);
                if (isOpen && cost >= next.Cost) continue;
                next.Reach(node, cost, Estimate(target.X - next.X, target.Y - next.Y));
                if (isOpen) _open.Rise(next);
                else _open.Add(next);
            }
        }
        return default;
    }

    private bool IsWalkable(Node node, bool isBig)
    {
        if (grid.CheckGrid(node.Y, node.X, KSBattleGrid.NotWalkable)) return false;
        if (!isBig) return true;
        foreach (var (dx, dy) in Around)
            if (grid.Contains(node.X + dx, node.Y + dy) && grid.CheckGrid(node.Y + dy, node.X + dx, KSBattleGrid.NotWalkable))
                return false;
        return true;
    }

    /// <summary>Keeps the first cell after the start, those where the way turns, and the goal.</summary>
    private (int Start, int Count) Trace(Node start, Node target)
    {
        var first = _points.Count;
        var direction = (0, 0);
        for (var node = target; node != start; node = node.Parent)
        {
            var back = (node.Parent.X - node.X, node.Parent.Y - node.Y);
            if (back != direction || node.Parent == start) _points.Add(node.WorldPosition);
            direction = back;
        }
        _points.Reverse(first, _points.Count - first);
        return (first, _points.Count - first);
    }

    /// <summary>Ten times the distance: 10 for a step, 14 for a slanting one.</summary>
    private static int Estimate(int dx, int dy) => dx == 0 || dy == 0
        ? Straight * (Math.Abs(dx) + Math.Abs(dy))
        : (int)MathF.Round((float)(MathF.Sqrt(dx * dx + dy * dy) * Straight));

    private Node? NodeAt(int x, int y) => grid.Contains(x, y) ? _nodes[y * grid.Width + x] : null;

    private int IndexOf(FVector3 point)
    {
        var cell = grid.FPointToGrid(point);
        return cell.y * grid.Width + cell.x;
    }

    /// <summary>A cell that is no water.</summary>
    private sealed class Node(int x, int y, FVector3 worldPosition, int penalty)
    {
        private const int BankPenalty = 10;

        public int X => x;
        public int Y => y;
        public FVector3 WorldPosition => worldPosition;
        public int Penalty => penalty;

        public int Cost { get; set; }

        /// <summary>Its place in the search: the shorter whole way first, then the shorter rest.</summary>
        public long Rank { get; private set; }
        public Node Parent { get; set; } = null!;
        public int ClosedBy { get; set; }
        public int HeapIndex { get; set; }

        public void Reach(Node parent, int cost, int rest)
        {
            Parent = parent;
            Cost = cost;
            Rank = (long)(cost + rest) << 32 | (uint)rest;
        }

        public static Node?[] Build(KSBattleGrid grid)
        {
            var nodes = new Node?[grid.Width * grid.Height];
            var river = (grid.Height - 2) / 2;
            for (var y = 0; y < grid.Height; y++)
            {
                // Walkers keep off the banks.
                var water = y == river - 1 ? y + 1 : y == river + 2 ? y - 1 : -1;
                for (var x = 0; x < grid.Width; x++)
                {
                    if (grid.CheckGrid(y, x, KSBattleGrid.GRID_MASK_BLOCK)) continue;
                    var isBank = grid.Contains(x, water) && grid.CheckGrid(water, x, KSBattleGrid.GRID_MASK_BLOCK);
                    nodes[y * grid.Width + x] =
                        new(x, y, grid.GridToFPoint(new((byte)x, (byte)y)), isBank ? BankPenalty : 0);
                }
            }
            return nodes;
        }
    }

    /// <summary>A heap with the lowest rank on top. Which of equal nodes comes first follows from how it moves them.</summary>
    private sealed class OpenSet(int capacity)
    {
        private readonly Node[] _items = new Node[capacity];

        public int Count { get; private set; }

        public void Clear() => Count = 0;

        public bool Contains(Node node) => node.HeapIndex < Count && _items[node.HeapIndex] == node;

        public void Add(Node node)
        {
            Put(node, Count++);
            Rise(node);
        }

        public Node RemoveFirst()
        {
            var first = _items[0];
            var last = _items[--Count];
            Put(last, 0);
            Sink(last);
            return first;
        }

        /// <summary>After its rank improved.</summary>
        public void Rise(Node node)
        {
            while (node.HeapIndex > 0)
            {
                var parent = _items[(node.HeapIndex - 1) / 2];
                if (node.Rank >= parent.Rank) return;
                Swap(node, parent);
            }
        }

        private void Sink(Node node)
        {
            while (true)
            {
                var child = 2 * node.HeapIndex + 1;
                if (child >= Count) return;
                if (child + 1 < Count && _items[child + 1].Rank < _items[child].Rank) child++;
                if (node.Rank <= _items[child].Rank) return;
                Swap(node, _items[child]);
            }
        }

        private void Swap(Node a, Node b)
        {
            var index = a.HeapIndex;
            Put(a, b.HeapIndex);
            Put(b, index);
        }

        private void Put(Node node, int index)
        {
            _items[index] = node;
            node.HeapIndex = index;
        }
    }
}
