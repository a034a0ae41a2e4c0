namespace Quorvex.Battle;

internal sealed partial class Pathfinding
{
    /// <summary>A cell that is no water, with its part in the present search.</summary>
    private sealed class Node(int x, int y, FVector3 position, int penalty)
    {
        private const int BankPenalty = 10;

        public int gridX => x;
        public int gridY => y;
        public FVector3 worldPosition => position;
        public int movementPenalty => penalty;

        public int gCost { get; set; }

        /// <summary>Its turn in the search: the shorter whole way first, then the shorter rest.</summary>
        public long Rank { get; private set; }
        public Node parent { get; private set; } = null!;

        /// <summary>The number of the last search that was done with it.</summary>
        public int closedID { get; set; }
        public int HeapIndex { get; set; }

        public void Reach(Node from, int cost, int rest)
        {
            parent = from;
            gCost = cost;
            Rank = (long)(cost + rest) << 32 | (uint)rest;
        }

        public static Node?[] Build(KSBattleGrid grid)
        {
            var nodes = new Node?[grid.Width * grid.Height];
            for (var y = 0; y < grid.Height; y++)
                for (var x = 0; x < grid.Width; x++)
                    if (!grid.CheckGrid(y, x, KSBattleGrid.GRID_MASK_BLOCK))
                        nodes[y * grid.Width + x] =
                            new(x, y, grid.GridToFPoint(new((byte)x, (byte)y)), IsBank(grid, x, y) ? BankPenalty : 0);
            return nodes;
        }

        /// <summary>Beside the water, where walkers had better not go. Bridges are no banks.</summary>
        private static bool IsBank(KSBattleGrid grid, int x, int y)
        {
            var river = (grid.Height - 2) / 2;
            var water = y == river - 1 ? river : y == river + 2 ? river + 1 : -1;
            return grid.Contains(x, water) && grid.CheckGrid(water, x, KSBattleGrid.GRID_MASK_BLOCK);
        }
    }
}
