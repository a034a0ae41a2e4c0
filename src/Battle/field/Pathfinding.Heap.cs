/*
 * Keeps the path search's open nodes as a binary min-heap in a fixed array. Each node carries its
 * own slot in HeapIndex, so Contains and UpdateItem need no scan; Put writes both together. A
 * queued node's Rank may only drop, with UpdateItem right after.
 */
namespace Quorvex.Battle;

internal sealed partial class Pathfinding
{
    /// <summary>The nodes still to be looked at, the lowest rank on top. Which of equals comes first follows from how it moves them.</summary>
    private sealed class Heap(int capacity)
    {
        private readonly Node[] items = new Node[capacity];

        public int Count { get; private set; }

        public void Clear() => Count = 0;

        /// <summary>
        /// HeapIndex outlives removal and Clear, so a stale one has to fail the count or the
        /// identity test.
        /// </summary>
        public bool Contains(Node node) => node.HeapIndex < Count && items[node.HeapIndex] == node;

        public void Add(Node node)
        {
            Put(node, Count++);
            UpdateItem(node);
        }

        public Node RemoveFirst()
        {
            var first = items[0];
            // Needs at least one node. With just one, last is first and SortDown stops at once, as
            // Count is 0.
            var last = items[--Count];
            Put(last, 0);
            SortDown(last);
            return first;
        }

        /// <summary>Moves a node up after its rank improved.</summary>
        public void UpdateItem(Node node)
        {
            while (node.HeapIndex > 0)
            {
                var parent = items[(node.HeapIndex - 1) / 2];
                // Equals stay put; swapping them could change which of equally short ways is
                // found.
                if (node.Rank >= parent.Rank) return;
                Swap(node, parent);
            }
        }

        private void SortDown(Node node)
        {
            while (true)
            {
                // Slot 1 has children 3 and 4; the right one is taken only if strictly lower.
                var child = 2 * node.HeapIndex + 1;
                if (child >= Count) return;
                if (child + 1 < Count && items[child + 1].Rank < items[child].Rank) child++;
                if (node.Rank <= items[child].Rank) return;
                Swap(node, items[child]);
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
            items[index] = node;
            node.HeapIndex = index;
        }
    }
}
