namespace Battle.Tests;

public sealed class PathfindingTests
{
    private static readonly FInt32 Small = new(0.4f), Big = new(0.6f);

    private readonly TestBattle battle = new();
    private readonly List<FVector3> way = [];

    private KSBattleGrid Grid => battle.Sim.Grid;

    [Fact]
    public void A_straight_way_names_its_first_cell_and_its_goal()
    {
        Assert.Equal([new(5, 3), new(9, 3)], Way(new(4, 3), new(9, 3), Small));
        Assert.Equal([new(5, 4), new(8, 7)], Way(new(4, 3), new(8, 7), Small));
        Assert.Empty(Way(new(4, 3), new(4, 3), Small));
    }

    [Fact]
    public void Ways_lead_over_the_bridges_and_end_at_the_water()
    {
        Assert.Contains(Way(new(8, 5), new(8, 25), Small), cell => cell.x is 3 or 4 or 13 or 14);
        Assert.Empty(Way(new(8, 5), new(8, 14), Small));
        Assert.Empty(Way(new(8, 14), new(8, 5), Small));
    }

    [Fact]
    public void A_gap_of_one_cell_is_for_small_units_and_a_way_can_end_on_a_building()
    {
        // Two walls from bank to bank leave one column open.
        Assert.True(Grid.PlacedOnGrid(Wall(8, 1), new(3, 8), 0, out _));
        Assert.True(Grid.PlacedOnGrid(Wall(9, 1), new(13, 8), 0, out _));
        Assert.Contains(Way(new(2, 5), new(2, 11), Small), cell => cell.x == 8);
        Assert.Empty(Way(new(2, 5), new(2, 11), Big));
        Assert.Equal(new(2, 8), Way(new(2, 5), new(2, 8), Small)[^1]);
    }

    [Fact]
    public void Kept_ways_are_the_ones_a_new_search_would_find()
    {
        var dice = new Random(3);
        var plain = new PlainSearch(Grid);
        var taken = new List<CellRect>();
        for (var i = 0; i < 6000; i++)
        {
            // Buildings come and go between the searches, few enough that ways are asked for again.
            if (i % 200 == 0)
            {
                if (taken.Count > 8)
                {
                    Grid.RemoveFromGrid(taken[0]);
                    taken.RemoveAt(0);
                }
                if (Grid.PlacedOnGrid(Wall(dice.Next(1, 6), dice.Next(1, 4)), Cell(dice, 1), 0, out var area)) taken.Add(area!.Value);
            }
            var (start, goal, radius) = (Cell(dice, 5), Cell(dice, 5), dice.Next(2) == 0 ? Small : Big);
            Assert.Equal(plain.FindPath(start, goal, radius == Big), Way(start, goal, radius));
        }
    }

    private List<Byte2> Way(Byte2 start, Byte2 goal, FInt32 radius)
    {
        battle.Sim.Scene.GetNearlestPath(Grid.GridToFPoint(start), Grid.GridToFPoint(goal), radius, way);
        return way.ConvertAll(Grid.FPointToGrid);
    }

    private Byte2 Cell(Random dice, int raster) =>
        new((byte)(dice.Next(Grid.Width) / raster * raster), (byte)(dice.Next(Grid.Height) / raster * raster));

    private static UnitDef Wall(int width, int height) => TestContent.Build(units: $$"""
        { "units": { "4": { "size": [{{width}}, {{height}}] } } }
        """).Unit(4)!;

    /// <summary>The search as it reads, cell by cell, with costs left over from the searches before.</summary>
    private sealed class PlainSearch(KSBattleGrid grid)
    {
        private readonly List<Byte2> heap = [];
        private readonly Dictionary<Byte2, (int G, int H, Byte2 Parent)> nodes = [];

        public List<Byte2> FindPath(Byte2 start, Byte2 goal, bool isBig)
        {
            if (IsRiver(start) || IsRiver(goal)) return [];
            var closed = new HashSet<Byte2>();
            heap.Clear();
            nodes[start] = nodes.GetValueOrDefault(start) with { Parent = start };
            Add(start);
            while (heap.Count > 0)
            {
                var node = RemoveFirst();
                closed.Add(node);
                if (node == goal) return Simplified(Traced(start, goal));
                for (var x = node.x - 1; x <= node.x + 1; x++)
                    for (var y = node.y - 1; y <= node.y + 1; y++)
                    {
                        if (!grid.Contains(x, y)) continue;
                        var next = new Byte2((byte)x, (byte)y);
                        if (IsRiver(next) || closed.Contains(next) || (next != goal && !IsWalkable(next, isBig))) continue;
                        var cost = nodes[node].G + Estimate(node, next) + Penalty(next);
                        var at = heap.IndexOf(next);
                        if (at >= 0 && cost >= nodes[next].G) continue;
                        nodes[next] = (cost, Estimate(next, goal), node);
                        if (at >= 0) Rise(at);
                        else Add(next);
                    }
            }
            return [];
        }

        private bool IsRiver(Byte2 cell) => grid.CheckGrid(cell.y, cell.x, 1);

        private bool IsWalkable(Byte2 cell, bool isBig)
        {
            var margin = isBig ? 1 : 0;
            for (var x = cell.x - margin; x <= cell.x + margin; x++)
                for (var y = cell.y - margin; y <= cell.y + margin; y++)
                    if (grid.Contains(x, y) && grid.CheckGrid(y, x, 5))
                        return false;
            return true;
        }

        private int Penalty(Byte2 cell) => (cell.y == 13 && grid.CheckGrid(14, cell.x, 1)) || (cell.y == 16 && grid.CheckGrid(15, cell.x, 1)) ? 10 : 0;

        private int Estimate(Byte2 a, Byte2 b) =>
            (int)MathF.Round((grid.GridToFPoint(b) - grid.GridToFPoint(a)).ToVector3().Length() * 10, MidpointRounding.ToEven);

        private int Compare(Byte2 a, Byte2 b)
        {
            var (first, second) = (nodes[a], nodes[b]);
            var order = (first.G + first.H).CompareTo(second.G + second.H);
            return -(order != 0 ? order : first.H.CompareTo(second.H));
        }

        private void Add(Byte2 cell)
        {
            heap.Add(cell);
            Rise(heap.Count - 1);
        }

        private void Rise(int at)
        {
            for (var parent = (at - 1) / 2; Compare(heap[at], heap[parent]) > 0; at = parent, parent = (at - 1) / 2)
                (heap[at], heap[parent]) = (heap[parent], heap[at]);
        }

        private Byte2 RemoveFirst()
        {
            var first = heap[0];
            heap[0] = heap[^1];
            heap.RemoveAt(heap.Count - 1);
            for (var at = 0; 2 * at + 1 < heap.Count;)
            {
                var child = 2 * at + 1;
                if (child + 1 < heap.Count && Compare(heap[child], heap[child + 1]) < 0) child++;
                if (Compare(heap[at], heap[child]) >= 0) break;
                (heap[at], heap[child]) = (heap[child], heap[at]);
                at = child;
            }
            return first;
        }

        private List<Byte2> Traced(Byte2 start, Byte2 goal)
        {
            var path = new List<Byte2>();
            for (var cell = goal; cell != start; cell = nodes[cell].Parent)
                path.Insert(0, cell);
            return path;
        }

        private static List<Byte2> Simplified(List<Byte2> path)
        {
            if (path.Count < 2) return path;
            var (points, before) = (new List<Byte2>(), (0, 0));
            for (var i = path.Count - 1; i >= 1; i--)
            {
                var direction = (path[i - 1].x - path[i].x, path[i - 1].y - path[i].y);
                if (direction != before) points.Insert(0, path[i]);
                before = direction;
            }
            points.Insert(0, path[0]);
            return points;
        }
    }
}
