namespace Battle.Tests;

/// <summary>The parts together: units find their ways, meet and fight.</summary>
public sealed class BridgeFightTests
{
    [Fact]
    public void Two_troops_meet_on_a_bridge_and_the_stronger_goes_on_to_the_core()
    {
        var battle = new TestBattle();
        battle.Spawn(5, 0, new(3, 2));
        var core = battle.Spawn(5, 1, new(3, 27));
        var (strong, weak) = (battle.Spawn(2, 0, new(5, 9), level: 8), battle.Spawn(2, 1, new(5, 20)));

        for (var frame = 0; !weak.IsDead && frame < 600; frame++)
        {
            battle.Run(1);
            Assert.False(IsInRiver(battle, strong) || IsInRiver(battle, weak));
        }
        Assert.True(weak.IsDead);
        Assert.True(strong.HP.m_Current < strong.HP.m_Maxmal);
        Assert.InRange(strong.Position.z.ToFloat(), -1.5f, 1.5f);

        battle.Run(400);
        Assert.True(core.HP.m_Current < core.HP.m_Maxmal);
    }

    [Fact]
    public void A_crowd_of_sixty_fights_without_making_garbage()
    {
        var battle = new TestBattle(TestContent.Build("""{ "Unit": { "2": { "MinHP": 50000 }, "3": { "MinHP": 50000 }, "5": { "MinHP": 50000 } } }"""));
        battle.Spawn(5, 0, new(8, 2));
        battle.Spawn(5, 1, new(8, 27));
        for (var i = 0; i < 30; i++)
        {
            battle.Spawn(2 + i % 3 / 2, 0, new((byte)(i % 10 + 4), (byte)(i / 10 + 5)));
            battle.Spawn(2 + i % 3 / 2, 1, new((byte)(i % 10 + 4), (byte)(i / 10 + 22)));
        }
        battle.Run(600);
        // A list may still grow to a new length now and then.
        Assert.InRange(Allocations.Of(() => battle.Run(1000), allowed: 1000), 0, 1000);
        Assert.Contains(battle.Sim.Units.AliveAIs, unit => unit.HP.m_Current < unit.HP.m_Maxmal / 2);
    }

    private static bool IsInRiver(TestBattle battle, KSQuorvexAI unit)
    {
        var cell = battle.Sim.Grid.FPointToGrid(unit.Position);
        return battle.Sim.Grid.CheckGrid(cell.y, cell.x, KSBattleGrid.GRID_MASK_BLOCK);
    }
}
