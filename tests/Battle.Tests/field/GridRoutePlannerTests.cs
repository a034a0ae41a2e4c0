namespace Battle.Tests;

public sealed class GridRoutePlannerTests
{
    [Theory]
    [InlineData("...." + "...." + "...." + "....", "15, 10, 5, 0, ")]
    [InlineData("...." + ".##." + ".##." + "....", "15, 11, 7, 2, 1, 0, ")]
    [InlineData("..#." + "..#." + "..#." + "..#.", "")] // nor does a way lead over the edge of a row
    public void A_route_goes_around_what_is_in_its_way(string map, string route)
    {
        var planner = new GridRoutePlanner([.. map.Select(cell => cell == '#' ? 1 : 0)], 0, 15);
        Assert.Equal(route.Length > 0, planner.Search());
        Assert.Equal(route, planner.Route());
    }
}
