/*
 * Checks where units may stand on the battle grid: the search for the nearest cell that fits, the
 * taking and freeing of building cells, and the zones that close cells to a player. xunit builds
 * the class anew for a test case, so the battle and its grid start fresh. The tests fill cells
 * through Take, ask Snap, PlacedOnGrid or a DeployZone, and count the outcome cell by cell.
 */
namespace Battle.Tests;

public sealed class SnapTests
{
    private readonly TestBattle battle = new();

    private KSBattleGrid Grid => battle.Sim.Grid;

    [Theory]
    [InlineData(0, "-1,0 0,-1 1,0 0,1 -2,0 -1,-1 0,-2 1,-1 2,0 1,1 0,2 -1,1 -3,0")]
    [InlineData(1, "1,0 0,1 -1,0 0,-1 2,0 1,1 0,2 -1,1 -2,0 -1,-1 0,-2 1,-1 3,0")]
    public void The_search_goes_round_in_growing_diamonds(int side, string steps)
    {
        var wanted = new Byte2(8, 6);
        var zone = new DeployZone(battle.Sim, new(side));
        var found = new List<string>();
        // The cell found last is taken before the next search, which therefore has to look
        // further. After the wanted cell itself come 4 cells at distance 1, 8 at distance 2 and
        // the first at distance 3, which makes 13. Side 1 expects the same steps with both signs
        // turned.
        while (found.Count < 13)
        {
            Take(wanted);
            wanted = new(8, 6);
            var cell = Grid.Snap(wanted, side, KSBattleGrid.NotWalkable, 1, 1, zone);
            found.Add($"{cell.x - wanted.x},{cell.y - wanted.y}");
            wanted = cell;
        }
        Assert.Equal(steps, string.Join(' ', found));
    }

    [Fact]
    public void Every_kind_of_unit_finds_its_place()
    {
        var (content, zone) = (battle.Sim.Content, new DeployZone(battle.Sim, new(0)));
        zone.AppendDefenceArea(0);
        var (walker, flyer, house) = (content.Unit(2)!, content.Unit(3)!, content.Unit(4)!);

        // Over the water: it holds walkers, flyers stay, and a house needs a bank for all its nine cells.
        Assert.Equal(new Byte2(8, 13), Grid.Snap(walker, new(8, 14), 0));
        Assert.Equal(new Byte2(8, 14), Grid.Snap(flyer, new(8, 14), 0));
        Assert.Equal(new Byte2(8, 12), Grid.Snap(house, new(8, 14), 0));

        // A player drops within his half only. What rules do there ignores that.
        Assert.Equal(new Byte2(8, 20), Grid.Snap(flyer, new(8, 20), 0));
        Assert.Equal(new Byte2(8, 13), Grid.Snap(flyer, new(8, 20), 0, zone));

        // A house beside the last one, and the wanted cell when the whole field is taken.
        Take(new(8, 5), 4);
        // The house on (8, 5) covers columns 7 to 9, so the nearest middle that shares no cell
        // with it is 3 columns away, and side 0 looks towards lower x first.
        Assert.Equal(new Byte2(5, 5), Grid.Snap(house, new(8, 5), 0));
        for (byte y = 0; y < Grid.Height; y++)
            for (byte x = 0; x < Grid.Width; x++)
                Take(new(x, y));
        Assert.Equal(new Byte2(8, 5), Grid.Snap(house, new(8, 5), 0));
    }

    [Fact]
    public void A_building_frees_the_cells_it_took_and_no_others()
    {
        var house = battle.Sim.Content.Unit(4)!;
        Assert.True(Grid.PlacedOnGrid(house, new(1, 1), 0, out var taken));
        // Around (3, 3) the house would share cell (2, 2) with the first one, around (0, 9) it
        // leaves the field, and around (3, 13) it reaches the water in row 14. The count of 9
        // afterwards shows that a refused house leaves no cells behind.
        Assert.False(Grid.PlacedOnGrid(house, new(3, 3), 0, out var none));
        Assert.Null(none);
        Assert.False(Grid.PlacedOnGrid(house, new(0, 9), 0, out _));
        Assert.False(Grid.PlacedOnGrid(house, new(3, 13), 0, out _));
        Assert.Equal(9, Buildings());
        Grid.RemoveFromGrid(taken!.Value);
        Assert.Equal(0, Buildings());
    }

    [Fact]
    public void A_guarded_zone_opens_around_its_guard_and_the_areas_lie_on_the_other_side()
    {
        var zone = new DeployZone(battle.Sim, new(1));
        zone.UpdateDefenceArea(new(8, 20), 2);
        // Within two steps of the guard lie 13 cells; his own stays closed until DependDefenceArea
        // opens it.
        Assert.Equal(12, Enumerable.Range(0, Grid.Width * Grid.Height).Count(cell => !zone.IsClosed(cell % Grid.Width, cell / Grid.Width)));
        Assert.True(zone.IsClosed(8, 20));
        zone.DependDefenceArea();
        Assert.False(zone.IsClosed(8, 20));

        zone.AppendDefenceArea(1);
        Assert.True(zone.IsClosed(8, 11));
        Assert.False(zone.IsClosed(8, 12));
        Assert.False(zone.CheckPointInDefenceArea(1, 0, -10));
        Assert.True(zone.CheckPointInDefenceArea(1, 0, 10));
        Assert.True(new DeployZone(battle.Sim, new(2)).CheckPointInDefenceArea(1, 0, -10));
        Assert.False(zone.CheckPointInDefenceArea(3, 0, 10));
    }

    /// <summary>
    /// CheckGrid takes the row before the column, while IsClosed takes x before y.
    /// </summary>
    private int Buildings() => Enumerable.Range(0, Grid.Width * Grid.Height).Count(
        cell => Grid.CheckGrid(cell / Grid.Width, cell % Grid.Width, KSBattleGrid.GRID_MASK_BUILDING));

    /// <summary>
    /// The result is dropped, so filling the whole field simply passes over cells where nothing can
    /// be placed.
    /// </summary>
    private void Take(Byte2 cell, int unit = 0) => Grid.PlacedOnGrid(
        unit == 0 ? Brick : battle.Sim.Content.Unit(unit)!, cell, 0, out _);

    private static readonly UnitDef Brick = TestContent.Build(units: """{ "units": { "4": { "size": [1, 1] } } }""").Unit(4)!;
}
