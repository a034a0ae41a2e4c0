using System.Globalization;

namespace Quorvex.Battle;

/// <summary>
/// Plans a route over any square map by always going on from the cell nearest to the goal: quick, but not always the shortest.
/// Units walk by <see cref="Pathfinding"/>.
/// </summary>
/// <param name="map">The cells row by row, 0 for a free one. A cell's number is its place in there.</param>
public sealed class GridRoutePlanner(int[] map, int start, int goal)
{
    private readonly PriorityQueue<(int Cell, int Parent), (double Distance, int Order)> open = new();
    private readonly OrderedDictionary<int, int> parents = [];

    public GridRoutePlanner() : this(new int[13 * 13], 53, 73) { }

    public int MapSize { get; } = (int)Math.Sqrt(map.Length);

    /// <summary>False when there is no route.</summary>
    public bool Search()
    {
        open.Clear();
        parents.Clear();
        if (!IsFree(start) || !IsFree(goal)) return false;
        Open(start, start);
        while (open.TryDequeue(out var next, out _))
        {
            if (!parents.TryAdd(next.Cell, next.Parent)) continue;
            if (next.Cell == goal) return true;
            var (x, y) = (next.Cell % MapSize, next.Cell / MapSize);
            for (var row = Math.Max(y - 1, 0); row <= Math.Min(y + 1, MapSize - 1); row++)
                for (var column = Math.Max(x - 1, 0); column <= Math.Min(x + 1, MapSize - 1); column++)
                    Open(row * MapSize + column, next.Cell);
        }
        return false;
    }

    /// <summary>Every cell that the search went through, with the one it came from.</summary>
    public string Visited(string separator = "") =>
        string.Join(separator, parents.Select(step => string.Create(CultureInfo.InvariantCulture, $"{step.Key}<-{step.Value}<-")));

    /// <summary>The route that the search found, from the goal back to the start.</summary>
    public string Route()
    {
        var route = "";
        if (!parents.ContainsKey(goal)) return route;
        for (var cell = goal; ; cell = parents[cell])
        {
            route += string.Create(CultureInfo.InvariantCulture, $"{cell}, ");
            if (cell == start) return route;
        }
    }

    private void Open(int cell, int parent)
    {
        if (!IsFree(cell) || parents.ContainsKey(cell)) return;
        var (dx, dy) = (cell % MapSize - goal % MapSize, cell / MapSize - goal / MapSize);
        open.Enqueue((cell, parent), (Math.Sqrt(dx * dx + dy * dy), open.Count));
    }

    private bool IsFree(int cell) => (uint)cell < (uint)map.Length && map[cell] == 0;
}
