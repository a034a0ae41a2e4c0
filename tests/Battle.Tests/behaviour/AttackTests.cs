/*
 * Measures attack timing and the choice of targets by stepping a battle and watching the health of
 * the victims. One test lists the frames in which a fighter's blows land, the other follows a
 * tower's target as posts appear. Both share one content, which fixes the numbers that the
 * expected frames rest on.
 */
namespace Battle.Tests;

/// <summary>Attacks by the frame. The victims are posts, which stand still and never strike back.</summary>
public sealed class AttackTests
{
    private static readonly BattleContent Content = TestContent.Build(
        """{ "Unit": { "2": { "HitSpeed": 1.2, "Speed": 0 }, "6": { "UnitType": 1, "MinHP": 1000, "Weight": 0 } } }""",
        """
        { "units": {
          "2": { "hit": 8, "clips": { "POP": 0, "PERFORM_ATTACK": 16 } },
          "6": { "kind": "post", "radius": 0.4 }
        } }
        """);

    [Fact]
    public void The_blow_is_part_of_the_wait_for_the_next_one()
    {
        // The wait of 1.2 seconds is 38.4 frames at 32 a second, so blows come 39 frames apart: 8,
        // 47, 86. Were the clip of 16 frames added to the wait, the second would come later.
        var battle = new TestBattle(Content);
        var fighter = battle.Spawn(2, 0, new(4, 4));
        var post = battle.Spawn(6, 1, new(5, 4));
        while (fighter.CurrentState!.m_StateID != "PERFORM_ATTACK")
            battle.Run(1);

        // Frames count from the one after the attack state was entered.
        var hits = new List<int>();
        for (var frame = 1; frame <= 90; frame++)
        {
            var before = post.HP.m_Current;
            battle.Run(1);
            if (post.HP.m_Current < before) hits.Add(frame);
            if (frame == 15) Assert.Equal("PERFORM_ATTACK", fighter.CurrentState.m_StateID);
            if (frame == 16) Assert.Equal("WAITING_ATTACK", fighter.CurrentState.m_StateID);
        }
        Assert.Equal([8, 47, 86], hits);
    }

    [Fact]
    public void A_tower_turns_to_the_nearest_before_each_shot_and_heeds_no_forced_target_out_of_range()
    {
        var battle = new TestBattle(Content);
        var tower = battle.Spawn(5, 0, new(8, 4));
        var first = battle.Spawn(6, 1, new(8, 9));
        battle.Run(40);
        Assert.Equal(first, tower.Target);
        var nearer = battle.Spawn(6, 1, new(8, 7));
        battle.Run(40);
        Assert.Equal(nearer, tower.Target);

        // This post is 25 cells away; the one at 3 cells must still lose health.
        tower.SetHiTarget(battle.Spawn(6, 1, new(8, 29)));
        var health = nearer.HP.m_Current;
        battle.Run(64);
        Assert.True(nearer.HP.m_Current < health);
    }
}
