namespace Battle.Tests;

public sealed class SteadyFrameTests
{
    [Fact]
    public void A_brawl_allocates_nothing()
    {
        // Two crowds with their cores that cannot hurt each other: they search, walk, push and hit for ever.
        var battle = new TestBattle(TestContent.Build("""{ "Effect": { "30": { "EffectCond3": "0" } } }"""));
        for (byte side = 0; side < 2; side++)
        {
            battle.Spawn(5, side, new(9, (byte)(side == 0 ? 2 : 27)));
            for (byte i = 0; i < 30; i++)
                battle.Spawn(i % 4 == 0 ? 3 : 2, side, new((byte)(i % 15), (byte)(side == 0 ? 6 + i / 15 : 23 - i / 15)));
        }
        battle.Run(1000);
        var before = GC.GetAllocatedBytesForCurrentThread();
        battle.Run(500);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
