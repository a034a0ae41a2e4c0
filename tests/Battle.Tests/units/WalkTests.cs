namespace Battle.Tests;

public sealed class WalkTests
{
    private readonly TestBattle battle = new();

    [Fact]
    public void A_free_unit_walks_to_the_end()
    {
        var unit = battle.Spawn(2, 0, new(3, 5));
        var end = battle.Sim.Grid.GridToFPoint(new(3, 8));
        unit.Walk.PathFind(unit.Position, end);
        var frames = 1;
        while (unit.Walk.PathMove())
            frames++;
        // 3 cells at 1.5 a second, less what counts as near enough.
        Assert.InRange(frames, 60, 66);
        Assert.True(FVector3.Distance(unit.Position, end) <= new FInt32(0.125f));
    }

    [Fact]
    public void A_blocked_unit_gives_a_point_up()
    {
        var unit = battle.Spawn(2, 0, new(3, 5));
        var start = unit.Position;
        unit.Walk.PathFind(start, battle.Sim.Grid.GridToFPoint(new(3, 6)));
        var frames = 1;
        while (unit.Walk.PathMove())
        {
            unit.Position = start;
            frames++;
        }
        // Each step that is wholly undone counts 2; more than 16 are too many.
        Assert.Equal(10, frames);
    }
}
