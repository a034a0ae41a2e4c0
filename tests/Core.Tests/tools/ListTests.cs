namespace Core.Tests;

public class ListTests
{
    [Theory]
    [InlineData(1, 0, -1)]
    [InlineData(3, 1, 1)]
    [InlineData(4, 3, -1)]
    [InlineData(9, 4, -1)]
    public void Searches_find_the_first_of_equals(int sought, int bound, int index)
    {
        int[] sorted = [2, 3, 3, 5];
        int Compare(int i) => sorted[i].CompareTo(sought);
        Assert.Equal(bound, QXExtensions.LowerBound(sorted.Length, Compare));
        Assert.Equal(index, QXExtensions.BinarySearch(sorted.Length, Compare));
    }

    [Theory]
    [InlineData(2, 9, new[] { 2, 3, 4 })]
    [InlineData(1, 2, new[] { 1, 2 })]
    [InlineData(7, 1, new int[0])]
    public void A_slice_ends_with_its_list(int start, int count, int[] expected) =>
        Assert.Equal(expected, new[] { 0, 1, 2, 3, 4 }.Sliced(start, count));

    [Fact]
    public void A_slice_shows_later_changes()
    {
        var list = new List<string?> { "a", "b", null, "b" };
        var slice = list.Sliced(1);
        list[3] = "c";
        Assert.Equal("c", slice[2]);
        Assert.Equal(0, slice.IndexOf("b"));
        Assert.DoesNotContain("a", slice);
    }

    [Fact]
    public void Late_listeners_get_the_held_value()
    {
        var heard = new List<string>();
        var subject = new KSSubjectBehaviour<int>();
        subject.Next(0);
        subject.onNext += value => heard.Add($"first {value}");
        subject.onNext += value => heard.Add($"second {value}");
        subject.Next(5);
        subject.Reset();
        subject.onNext += value => heard.Add($"third {value}");
        Assert.Equal(["first 0", "second 0", "first 5", "second 5"], heard);
        Assert.False(subject.HasValue);
    }
}
