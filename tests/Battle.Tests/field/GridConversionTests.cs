namespace Battle.Tests;

public sealed class GridConversionTests
{
    private readonly KSBattleGrid grid = new TestBattle().Sim.Grid;

    [Theory]
    [InlineData(0f, 0f, 9, 15)]
    [InlineData(-9f, -15f, 0, 0)]
    [InlineData(-0.01f, 0.99f, 8, 15)]
    [InlineData(8.99f, 14.99f, 17, 29)]
    [InlineData(-100f, 100f, 0, 29)]
    public void A_point_lies_in_its_cell_or_the_nearest(float x, float z, byte column, byte row)
    {
        Assert.Equal(new Byte2(column, row), grid.PointToGrid(x, z));
        Assert.Equal(new Byte2(column, row), grid.FPointToGrid(new(new FInt32(x), 0, new FInt32(z))));
    }

    [Fact]
    public void The_middle_of_a_cell_lies_in_it()
    {
        Assert.Equal(new FVector3(new FInt32(-8.5f), 0, new FInt32(-14.5f)), grid.GridToFPoint(new(0, 0)));
        for (byte y = 0; y < grid.Height; y++)
            for (byte x = 0; x < grid.Width; x++)
                Assert.Equal(new Byte2(x, y), grid.FPointToGrid(grid.GridToFPoint(new(x, y))));
    }

    [Theory]
    [InlineData(3, 0, 4, 6)]
    [InlineData(3, 1, 4, 6)]
    [InlineData(2, 0, 5, 6)]
    [InlineData(2, 1, 4, 5)]
    public void An_even_side_reaches_one_cell_further_in_front(int size, int side, int min, int max) =>
        Assert.Equal((min, min, max, max), KSBattleGrid.GetGridMinMax(new(5, 5), size, size, side));

    [Fact]
    public void River_and_bridges_fill_the_middle_rows()
    {
        Assert.True(grid.CheckGrid(14, 0, KSBattleGrid.GRID_MASK_BLOCK));
        Assert.Equal(KSBattleGrid.GRID_MASK_BRIGE, grid.GetGrid(15, 3));
        Assert.Equal(KSBattleGrid.GRID_MASK_EMPTY, grid.GetGrid(13, 0));
    }
}
