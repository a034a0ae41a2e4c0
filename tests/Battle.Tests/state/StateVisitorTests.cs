/*
 * Sets up two battles by the same steps and compares their hashes and their text dumps. A single
 * changed value or one random draw in the second must then make the hashes differ.
 */
namespace Battle.Tests;

public sealed class StateVisitorTests
{
    [Fact]
    public void Equal_battles_have_equal_hashes_and_the_dump_names_the_first_difference()
    {
        var (one, other) = (Battle(), Battle());
        Assert.Equal(one.Sim.Hash(), other.Sim.Hash());
        Assert.Equal(Dump(one), Dump(other));

        other.Sim.Units.AliveAIs[1].HP.m_Current--;

        Assert.NotEqual(one.Sim.Hash(), other.Sim.Hash());
        // Both dumps list the state in the same order, so the first unequal pair of lines names
        // the changed field and both its values, 1000 and 999.
        var (line, changed) = Dump(one).Zip(Dump(other)).First(pair => pair.First != pair.Second);
        Assert.Equal(("mAliveAIs[1].HP[0].m_Current = 1000", "mAliveAIs[1].HP[0].m_Current = 999"), (line, changed));
    }

    [Fact]
    public void A_draw_of_the_dice_changes_the_hash()
    {
        var (one, other) = (Battle(), Battle());
        // The number drawn is thrown away; the hash differs because it covers the state of the
        // generator.
        other.Sim.Data.Random.Next();
        Assert.NotEqual(one.Sim.Hash(), other.Sim.Hash());
    }

    private static TestBattle Battle()
    {
        var battle = new TestBattle();
        battle.Spawn(1, 0, new(3, 5));
        battle.Spawn(1, 1, new(3, 20));
        battle.Run(3);
        return battle;
    }

    private static string[] Dump(TestBattle battle)
    {
        var text = new StringWriter();
        battle.Sim.Dump(text);
        return text.ToString().Split('\n');
    }
}
