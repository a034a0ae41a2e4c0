using System.Buffers;

namespace Quorvex.Battle;

/// <summary>The one sort of rules and computer players: stable, the same everywhere, and ending whatever the comparer says.</summary>
public static class StableSort
{
    private const int Run = 8;

    /// <param name="tie">Items with equal keys keep their order, or all turn round when this is above 0.</param>
    public static void Sort<T, TComparer>(List<T> list, TComparer comparer, int tie = 0) where TComparer : IComparer<T>
    {
        var count = list.Count;
        for (var start = 0; start < count; start += Run)
            Insert(list, comparer, tie, start, Math.Min(start + Run, count));
        if (count <= Run) return;

        var left = ArrayPool<T>.Shared.Rent(count);
        for (var width = Run; width < count; width *= 2)
            for (var start = 0; start + width < count; start += 2 * width)
                Merge(list, comparer, tie, left, start, start + width, Math.Min(start + 2 * width, count));
        ArrayPool<T>.Shared.Return(left, clearArray: true);
    }

    private static bool IsAfter<T, TComparer>(TComparer comparer, T earlier, T later, int tie) where TComparer : IComparer<T>
    {
        var order = comparer.Compare(earlier, later);
        return order > 0 || (order == 0 && tie > 0);
    }

    private static void Insert<T, TComparer>(List<T> list, TComparer comparer, int tie, int start, int end)
        where TComparer : IComparer<T>
    {
        for (var i = start + 1; i < end; i++)
        {
            var item = list[i];
            var at = i;
            for (; at > start && IsAfter(comparer, list[at - 1], item, tie); at--)
                list[at] = list[at - 1];
            list[at] = item;
        }
    }

    private static void Merge<T, TComparer>(List<T> list, TComparer comparer, int tie, T[] left, int start, int middle, int end)
        where TComparer : IComparer<T>
    {
        var count = middle - start;
        list.CopyTo(start, left, 0, count);
        var (from, right) = (0, middle);
        for (var at = start; from < count; at++)
            list[at] = right < end && IsAfter(comparer, left[from], list[right], tie) ? list[right++] : left[from++];
    }
}
