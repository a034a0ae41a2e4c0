/*
 * Plays random matches while slipping made-up action words among the real ones, and checks the
 * battle after each step. IsSound compares the two files of living units with each other and then
 * with the building cells marked on the grid. It fails by assertion, never by its result.
 */
using UNIT_MOVE_TYPE = Quorvex.KSGlobalEnum.UNIT_MOVE_TYPE;
using UNIT_TYPE = Quorvex.KSGlobalEnum.UNIT_TYPE;

namespace Battle.Tests;

public sealed class NoiseTests
{
    /// <summary>Nothing may be thrown, and what the field, its units and their files say of each other must agree.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(4)]
    public void Actions_from_nowhere_among_real_ones_break_nothing(int players)
    {
        // The seed is fixed, so a failure comes back on the next run.
        var random = new KSRandom(players);
        // The count of frames runs on across matches. New seeds are played until 10,000 is
        // reached, and the match in which that happens is still played to its end.
        for (var (seed, frames) = (1, 0); frames < 10_000; seed++)
        {
            var match = Matches.Random(seed, players, log: BattleLog.None);
            do
            {
                // About one step in five adds a word with arbitrary bits, so any type, player or
                // cell may turn up in it.
                if (random.Next(5) == 0) match.Sim.Outbox.Add(new(random.Range(int.MinValue, int.MaxValue)));
                frames++;
            }
            while (match.Step() && IsSound(match.Sim));
        }
    }

    private static bool IsSound(BattleSim battle)
    {
        // The same units are gathered once by unit type and once by move type. Sorted by SID, both
        // lists must be equal, so a unit missing from one file shows up.
        var (byType, byMove) = (Living(battle, (int)UNIT_TYPE.MAX, (side, type) => battle.Units.AIUnitTypeMap(side, (UNIT_TYPE)type)),
            Living(battle, (int)UNIT_MOVE_TYPE.MAX, (side, type) => battle.Units.AIMoveTypeMap(side, (UNIT_MOVE_TYPE)type)));
        Assert.Equal(byType, byMove);
        // A unit filed under two types would appear twice.
        Assert.Equal(byType.Count, byType.Distinct().Count());
        // Built anew from the units' cells, with Min and Max both included. The comparison below
        // catches cells left marked after a building is gone as well as cells never marked.
        var taken = new bool[battle.Grid.Width, battle.Grid.Height];
        foreach (var unit in byType)
        {
            Assert.False(unit.IsDead);
            Assert.InRange(unit.HP.m_Current, 1, unit.HP.m_Maxmal);
            if (unit.Cells is not { } cells) continue;
            for (var x = cells.Min.x; x <= cells.Max.x; x++)
                for (var y = cells.Min.y; y <= cells.Max.y; y++)
                    taken[x, y] = true;
        }
        for (var x = 0; x < battle.Grid.Width; x++)
            for (var y = 0; y < battle.Grid.Height; y++)
                Assert.Equal(taken[x, y], battle.Grid.CheckGrid(y, x, KSBattleGrid.GRID_MASK_BUILDING));
        // Always true, so that the check can stand in the loop's condition.
        return true;
    }

    private static List<KSQuorvexAI> Living(BattleSim battle, int kinds, Func<int, int, UnitList> file) =>
    [
        .. from side in Enumerable.Range(0, 2)
           from kind in Enumerable.Range(0, kinds)
           let list = file(side, kind)
           from i in Enumerable.Range(0, list.Count)
           orderby list[i].SID
           select list[i],
    ];
}
