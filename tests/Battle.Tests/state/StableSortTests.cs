/*
 * Checks StableSort against LINQ's OrderBy, which is stable itself, and checks that a senseless
 * comparer loses no item.
 */
namespace Battle.Tests;

public sealed class StableSortTests
{
    [Theory]
    [InlineData(5)]
    [InlineData(8)]
    [InlineData(9)]
    [InlineData(100)]
    public void Equal_keys_keep_their_order_or_all_turn_round(int count)
    {
        var random = new Random(count);
        // Only five keys occur, so longer lists are full of ties, and Place tells equal keys
        // apart.
        var items = Enumerable.Range(0, count).Select(place => (Key: random.Next(5), Place: place)).ToArray();

        Assert.Equal(items.OrderBy(item => item.Key), Sorted(items, tie: 0));
        Assert.Equal(items.OrderBy(item => item.Key), Sorted(items, tie: -1));
        // With tie 1, equal keys at places 0 and 3 come out as 3, 0, just as a stable sort of the
        // reversed list gives them.
        Assert.Equal(items.Reverse().OrderBy(item => item.Key), Sorted(items, tie: 1));
    }

    [Fact]
    public void A_comparer_that_contradicts_itself_loses_nothing()
    {
        var items = Enumerable.Range(0, 50).ToList();
        // Each item claims to be greater than the other, so no order can be expected, only that
        // all 50 numbers are still there once.
        StableSort.Sort(items, Comparer<int>.Create((_, _) => 1));
        Assert.Equal(Enumerable.Range(0, 50), items.Order());
    }

    private static List<(int Key, int Place)> Sorted((int Key, int Place)[] items, int tie)
    {
        var list = items.ToList();
        StableSort.Sort(list, Comparer<(int Key, int Place)>.Create((a, b) => a.Key.CompareTo(b.Key)), tie);
        return list;
    }
}
