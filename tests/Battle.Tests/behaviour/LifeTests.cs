/*
 * Follows units through wear, death and being pushed. Each test brings a unit into the state in
 * question, runs a counted number of frames and compares health, score or position with exact
 * values. Times are in seconds in the content and in frames here, 32 to the second.
 */
namespace Battle.Tests;

public sealed class LifeTests
{
    [Fact]
    public void A_unit_of_limited_time_wears_down_and_then_ends()
    {
        // Five seconds are 160 frames and cost 100 health, so 20 go with each second. The first
        // four losses show one frame after a full second, the last at frame 160 itself.
        var battle = new TestBattle(TestContent.Build("""{ "Unit": { "4": { "MinHP": 100, "MinExistTime": 5, "MaxExistTime": 5 } } }""", """
            { "kinds": { "post": { "GLOBAL": ["ExistCheck"] } } }
            """));
        var house = battle.Spawn(4, 0, new(4, 4));
        var hurt = new List<(int Frame, int Health)>();
        for (var frame = 1; frame <= 170; frame++)
        {
            var before = house.HP.m_Current;
            battle.Run(1);
            if (house.HP.m_Current != before) hurt.Add((frame, house.HP.m_Current));
        }
        Assert.Equal([(33, 80), (65, 60), (97, 40), (129, 20), (160, 0)], hurt);
        Assert.True(house.IsDead);
        // The dead building must also free its cell in the grid.
        Assert.False(battle.Sim.Grid.CheckGrid(4, 4, KSBattleGrid.GRID_MASK_BUILDING));
    }

    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(0, 3, 3)] // more than three are never counted
    [InlineData(1, 0, 0)]
    public void A_core_scores_once_for_the_other_side(int phantom, int before, int after)
    {
        var battle = new TestBattle(TestContent.Build($$"""{ "Unit": { "5": { "Phantom": {{phantom}} } } }"""));
        // The first case starts from 0, not from its before of 1; the others start from before as
        // given.
        battle.Sim.Data.Goals[1] = phantom == 1 ? before : before == 1 ? 0 : before;
        var core = battle.Spawn(5, 0, new(8, 4));
        battle.Run(1);
        core.UnderAttack(null, 5000, forced: true);
        // A second death while the clip runs.
        core.ChangeState(KSQuorvexAI.DeathStateID);
        battle.Run(20);
        Assert.Equal(after, battle.Sim.Data.Goals[1]);
        // The message goes out once even where the score already stands at three and does not
        // grow.
        Assert.Equal(phantom == 1 ? 0 : 1, battle.Sent.Count);
        Assert.DoesNotContain(core, battle.Sim.Units.AliveAIs);
    }

    [Fact]
    public void A_pushed_unit_slides_without_acting_and_then_searches_on()
    {
        // A push of 2 a second for a quarter of a second moves the unit by 0.5 in 8 frames. The
        // exact end position shows that it took no step of its own meanwhile.
        var battle = new TestBattle();
        var unit = battle.Spawn(2, 0, new(4, 4));
        battle.Run(20);
        var start = unit.Position;
        unit.m_PushBackDir = new(2, 0, 0);
        unit.m_PushBackTime = FInt32.Quarter;
        unit.GlobalStateCheckCondition(KSCondLogic.CondType.PUSHBACK, 0);
        Assert.False(IsChecking());
        battle.Run(8);
        Assert.Equal(start + new FVector3(FInt32.Half, 0, 0), unit.Position);
        Assert.Equal("SEARCH_MOVE", unit.CurrentState!.m_StateID);
        Assert.True(IsChecking());

        bool IsChecking() => unit.GlobalState!.LoopLogic.OfType<KSSkillCheckLogic>().Single().Enabled;
    }
}
