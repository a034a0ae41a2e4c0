/*
 * Follows one buff, number 40, from its binding to its removal: how often it acts, what ends it
 * early, what its end sets off and what a second binding does. Each test builds content with just
 * the fields it is about and binds the buff by hand. A buff whose time is up is first marked as
 * dissolved and leaves the list in the next frame, hence the odd frames in the expected values.
 */
namespace Battle.Tests;

/// <summary>The life of a buff, shown by one that takes 10 health whenever it acts.</summary>
public sealed class BuffTests
{
    private const string Hurts = """ "BuffEffect": 9, "BuffCond1": "0", "BuffCond3": "-10" """;

    /// <summary>How often it acts in 100 frames, and when it is gone.</summary>
    [Theory]
    [InlineData("at its start only", 0, 1, 1, 33)]
    [InlineData("at its start and in every frame", -1, 1, 33, 33)]
    [InlineData("also in its last frame", 0.5, 1, 2, 33)]
    [InlineData("whole frames only", 0.1, 1, 8, 33)]
    [InlineData("as short as can be", 0.01, 0.01, 1, 2)]
    [InlineData("longer by the unit's level", 1, 1, 2, 65, 2)]
    public void Acts(string what, double interval, double shortest, int times, int gone, double longest = 0)
    {
        // Rows that give no longest time use the shortest for both, so the unit's level makes no
        // difference to them.
        longest = Math.Max(shortest, longest);
        var battle = new TestBattle(Buff(
            $""" {Hurts}, "Interval": {interval}, "MinDurationTime": {shortest}, "MaxDurationTime": {longest} """));
        var unit = battle.Spawn(1, 0, new(4, 5), level: 10);
        unit.Buffs.BindBUFF(40, null, 1, FInt32.Zero);
        var frames = 0;
        // Counts until the list is empty: 32 frames for one second and one more for the removal
        // make 33.
        for (; unit.Buffs.buffList.Count > 0; frames++)
            battle.Run(1);
        // The start counts as the first time. An interval of 0.1 is 3.2 frames, taken as 4, and 32
        // / 4 is 8.
        Assert.Equal((what, times, gone), (what, (1000 - unit.HP.m_Current) / 10, frames));
    }

    [Theory]
    [InlineData("the second attack", """ "BuffCancel1": "1", "Cancel1Cond1": "0", "Cancel1Cond2": "2" """, "attack attack")]
    [InlineData("the second hit", """ "BuffCancel2": "2", "Cancel2Cond1": "0", "Cancel2Cond2": "2" """, "attack hit hit")]
    [InlineData("a number between two, rounded", """ "BuffCancel3": "2", "Cancel3Cond1": "1", "Cancel3Cond2": "1", "Cancel3Cond3": "4" """, "hit hit hit")]
    [InlineData("the same in the last slot, cut off", """ "BuffCancel4": "2", "Cancel4Cond1": "1", "Cancel4Cond2": "1", "Cancel4Cond3": "4" """, "hit hit")]
    [InlineData("a push", """ "BuffCancel1": "3", "Cancel1Cond3": "1" """, "hit freeze push")]
    [InlineData("a frost", """ "BuffCancel1": "3", "Cancel1Cond1": "2" """, "push freeze")]
    public void Ends_before_its_time(string what, string cancel, string events)
    {
        var battle = new TestBattle(Buff($""" "MinDurationTime": 9, "MaxDurationTime": 9, {cancel} """));
        var (unit, target) = (battle.Spawn(2, 0, new(4, 5)), battle.Spawn(1, 1, new(5, 5)));
        unit.SetTarget(target);
        // Half-way up matters for the numbers between 1 and 4: 2.5 is 3 hits when rounded and 2
        // when cut off.
        unit.Buffs.BindBUFF(40, null, 1, FInt32.Half);
        foreach (var moment in events.Split(' '))
        {
            // Checked before each event, so only the last in the list may end the buff. No frame
            // runs in between, which keeps the dissolved buff in the list to be looked at.
            Assert.False(unit.Buffs.buffList[0].Dissolve, $"{what}: before {moment}");
            if (moment == "attack") unit.Skills.CastSkill(0, KSUnitSkill.TRIGGER_ATTACK, direct: true);
            if (moment == "hit") unit.UnderAttack(null, 1, forced: false);
            if (moment == "push") unit.ChangeState("PUSHED");
            if (moment == "freeze") unit.ChangeState("FROZEN");
        }
        Assert.True(unit.Buffs.buffList[0].Dissolve, what);
    }

    [Fact]
    public void A_skill_may_follow_its_end()
    {
        // Half a second is 16 frames, after which the target is still whole; the skill strikes for
        // 100 in the frame that removes the buff.
        var battle = new TestBattle(Buff("""
            "MinDurationTime": 0.5, "MaxDurationTime": 0.5, "EndTriggeredSkill": 20, "EndTriggeredProb": 10000
            """));
        var (unit, target) = (battle.Spawn(1, 0, new(4, 5)), battle.Spawn(1, 1, new(5, 5)));
        unit.SetTarget(target);
        unit.Buffs.BindBUFF(40, null, 1, FInt32.Zero);
        battle.Run(16);
        Assert.Equal(1000, target.HP.m_Current);
        battle.Run(1);
        Assert.Equal(900, target.HP.m_Current);
    }

    /// <summary>Two seconds, bound again after one.</summary>
    [Theory]
    [InlineData("side by side", 0, "64 96")]
    [InlineData("started anew", 1, "96")]
    [InlineData("left alone", 2, "64")]
    [InlineData("made longer", 3, "128")]
    public void Meets_its_like(string what, int rule, string ends)
    {
        // The second binding comes at frame 32. Side by side, the two end at 64 and 32 + 64 = 96;
        // started anew, the one ends at 96; made longer, at 64 + 64 = 128.
        var battle = new TestBattle(Buff($""" "MinDurationTime": 2, "MaxDurationTime": 2, "BuffRule": {rule} """));
        var unit = battle.Spawn(1, 0, new(4, 5));
        unit.Buffs.BindBUFF(40, null, 1, FInt32.Zero);
        battle.Run(32);
        unit.Buffs.BindBUFF(40, null, 1, FInt32.Zero);
        // Taken after the second binding, so it is 2 side by side and 1 under the other rules.
        var (ended, count) = (new List<int>(), unit.Buffs.buffList.Count);
        for (var frame = 33; count > 0; frame++)
        {
            battle.Run(1);
            if (unit.Buffs.buffList.Count == count) continue;
            count = unit.Buffs.buffList.Count;
            // It is taken away one frame after its time.
            ended.Add(frame - 1);
        }
        Assert.Equal((what, ends), (what, string.Join(' ', ended)));
    }

    private static BattleContent Buff(string fields) => TestContent.Build($$"""{ "Buff": { "40": { {{fields}} } } }""");
}
