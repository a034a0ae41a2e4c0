/*
 * Checks whom a unit picks as its target and when a boss leaves its place. The first test calls
 * the search directly on a battle in which no frame has run, so positions are exactly those of the
 * spawn. The second gives a unit the states of a boss and follows them through waiting, a forced
 * move, a fight and waiting again.
 */
using UNIT_ATTACK = Quorvex.KSGlobalEnum.UNIT_ATTACK;
using UNIT_TARGET = Quorvex.KSGlobalEnum.UNIT_TARGET;

namespace Battle.Tests;

public sealed class SearchTests
{
    /// <summary>The searcher, a fighter at (8, 4), strikes within 1.5 and is alerted within 5.</summary>
    [Theory]
    [InlineData(UNIT_TARGET.ALL, UNIT_ATTACK.FLY_GROUND, "2@11,4 3@10,4", 3)]  // the nearest
    [InlineData(UNIT_TARGET.ALL, UNIT_ATTACK.GROUND, "2@11,4 3@10,4", 2)]      // flyers are out of reach
    [InlineData(UNIT_TARGET.CORE, UNIT_ATTACK.GROUND, "2@9,4 5@8,7 1@12,4", 5)] // a core to strike before a building to walk to
    [InlineData(UNIT_TARGET.CORE_BUILD, UNIT_ATTACK.GROUND, "2@9,4 5@8,7 1@12,4", 1)]
    [InlineData(UNIT_TARGET.CORE_MAIN, UNIT_ATTACK.GROUND, "1@9,4 5@8,7", 5)]
    [InlineData(UNIT_TARGET.ALL, UNIT_ATTACK.GROUND, "2@8,20 5@8,25", 5)]      // with nobody near, the core at any distance
    [InlineData(UNIT_TARGET.ALL, UNIT_ATTACK.GROUND, "2@8,20", 0)]
    public void A_unit_prefers_what_it_can_strike_then_what_alerts_it_then_the_core(
        UNIT_TARGET targets, UNIT_ATTACK airFire, string enemies, int chosen)
    {
        var battle = new TestBattle();
        var searcher = battle.Spawn(2, 0, new(8, 4));
        foreach (var enemy in enemies.Split(' '))
        {
            // An enemy is written as unit@x,y, so "2@11,4" becomes unit 2 at cell (11, 4).
            var parts = enemy.Split('@', ',').Select(int.Parse).ToArray();
            battle.Spawn(parts[0], 1, new((byte)parts[1], (byte)parts[2]));
        }
        // No target counts as 0, which the last case expects: its only enemy is 16 cells away and
        // no core is there.
        Assert.Equal(chosen, KSSearchMoveLogic.StandardSearchTarget(searcher, 1, targets, airFire)?.Def.ID ?? 0);
    }

    [Fact]
    public void A_boss_stands_until_something_comes_near_and_goes_where_it_is_sent()
    {
        var battle = new TestBattle(TestContent.Build(units: """
            { "kinds": { "boss": {
                "POP": [{ "Pop": { "m_NextState": "READY" } }], "READY": ["DevilSearchStand"], "SEARCH_MOVE": ["DevilSearchMove"],
                "WAITING_ATTACK": ["Attack"], "PERFORM_ATTACK": ["PerformAttack"], "PERFORM_ATTACK_N2F": ["PerformAttack"], "MOVE": ["DevilMove"],
                "DEATH": ["Death"], "GLOBAL": ["SkillCheck"] } },
              "units": { "2": { "kind": "boss" } } }
            """));
        var boss = battle.Spawn(2, 0, new(8, 4));
        // A core 23 cells away must not draw the boss, though the standard search would take it at
        // any distance.
        battle.Spawn(5, 1, new(8, 27));
        battle.Run(60);
        Assert.Equal("READY", boss.CurrentState!.m_StateID);

        boss.ForceMove(new Byte2(8, 8));
        battle.Run(10);
        Assert.Equal("MOVE", boss.CurrentState.m_StateID);
        battle.Run(90);
        Assert.Equal("READY", boss.CurrentState.m_StateID);
        Assert.Equal(new Byte2(8, 8), battle.Sim.Grid.FPointToGrid(boss.Position));

        // Four cells from where the boss now stands, near enough to wake it.
        var post = battle.Spawn(1, 1, new(8, 12));
        battle.Run(100);
        Assert.True(post.HP.m_Current < post.HP.m_Maxmal);
        // With the post dead only the far core is left, so the boss must go back to waiting.
        post.UnderAttack(null, 5000, forced: true);
        battle.Run(30);
        Assert.Equal("READY", boss.CurrentState.m_StateID);
    }
}
