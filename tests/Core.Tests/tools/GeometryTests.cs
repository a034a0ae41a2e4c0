using System.Numerics;
using static Quorvex.KS2DRoadTile;

namespace Core.Tests;

public class GeometryTests
{
    [Fact]
    public void Segments_meet_only_within_the_first()
    {
        Vector3 b0 = new(1, 0, -1), b1 = new(1, 0, 1);
        Assert.True(KSCollideDetect.IsLineToLine(default, new(2, 0, 0), b0, b1, out var point));
        Assert.Equal(new(1, 0, 0), point);
        Assert.False(KSCollideDetect.IsLineToLine(default, new(0.5f, 0, 0), b0, b1, out _));
        Assert.False(KSCollideDetect.IsLineToLine(default, new(0, 0, 1), b0, b1, out _));
    }

    // Cells of a grid three wide:  0 1 2 / 3 4 5 / 6 7 8 / 9 10 11
    [Theory]
    [InlineData(4, new[] { 4 }, TILE_TYPE.SINGLE)]
    [InlineData(4, new[] { 0, 1, 2, 3, 5, 6, 7, 8 }, TILE_TYPE.FULL)]
    [InlineData(4, new[] { 0, 1, 7, 8 }, TILE_TYPE.SIDES_UPDOWN)]
    [InlineData(5, new[] { 2, 6, 8 }, TILE_TYPE.SIDES_UPDOWN)]
    [InlineData(10, new[] { 9, 11 }, TILE_TYPE.SIDES_LEFTRIGHT)]
    public void A_tile_joins_its_filled_neighbours(int cell, int[] filled, TILE_TYPE expected) =>
        Assert.Equal(expected, Instance.CheckTile(cell, filled, rows: 4, columns: 3));
}
