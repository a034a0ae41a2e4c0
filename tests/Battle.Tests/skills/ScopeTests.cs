/*
 * Puts eight units on the field and compares the letters a skill's scope returns with those
 * expected, along with the random draws it took. Finds builds skill 21 from the row's fields,
 * prepares health, buffs, target and links, and then calls DoScope directly, without casting. A
 * second test samples the scope that picks a random point. Order and draws count as results here,
 * since both decide how the battle goes on.
 */
namespace Battle.Tests;

/// <summary>
/// Whom each kind of scope finds, in which order and with how many draws. Letters name the units in the order in which they
/// came: a, the caster, and b belong to one player, c to his ally; d, e, f and the core g to one enemy, h to the other. The
/// flyer f is a devil. The later a letter, the less health it has.
/// </summary>
public sealed class ScopeTests
{
    private const string Buffs = """ "Buff": { "50": { "MinDurationTime": 9, "MaxDurationTime": 9, "BuffType": 1 } } """;

    /// <summary>
    /// Players are gone through by number and the units of each from newest to oldest, so everybody
    /// reads ba, ged, c, h. An empty result means that the scope succeeded without finding a unit;
    /// null means that DoScope returned false.
    /// </summary>
    [Theory]
    [InlineData("the owner", """ "ScopeType": 0 """, "a")]
    [InlineData("a player: newest first", """ "ScopeType": 4, "ScopeCond1": "0", "ScopeCond3": "40" """, "ba")]
    [InlineData("his side, player by player", """ "ScopeType": 4, "ScopeCond1": "3", "ScopeCond3": "40" """, "bac")]
    [InlineData("the enemies on the ground, cores once", """ "ScopeType": 4, "ScopeCond1": "4", "ScopeCond3": "40" """, "gedh")]
    [InlineData("flyers first, if reached", """ "ScopeType": 4, "ScopeCond1": "4", "ScopeCond3": "40", "AirFire": 1 """, "fgedh")]
    [InlineData("everybody", """ "ScopeType": 4, "ScopeCond1": "5", "ScopeCond3": "40" """, "bagedch")]
    [InlineData("an unknown side", """ "ScopeType": 4, "ScopeCond1": "6", "ScopeCond3": "40" """, "")]
    [InlineData("one enemy, drawn", """ "ScopeType": 4, "ScopeCond1": "1", "ScopeCond3": "40" """, "ged", 1)]
    [InlineData("himself and one enemy", """ "ScopeType": 4, "ScopeCond1": "2", "ScopeCond3": "40" """, "baged", 1)]
    [InlineData("a body that is just touched", """ "ScopeType": 4, "ScopeCond1": "0", "ScopeCond3": "1.6" """, "ba")]
    [InlineData("a body that is just not", """ "ScopeType": 4, "ScopeCond1": "0", "ScopeCond3": "1.5995" """, "a")]
    [InlineData("around the aimed point", """ "ScopeType": 4, "ScopeCond1": "5", "ScopeCond2": "1", "ScopeCond3": "0.5" """, "d")]
    [InlineData("around the devil's core", """ "ScopeType": 4, "ScopeCond1": "5", "ScopeCond2": "2", "ScopeCond3": "0.5" """, "g", 0, 1)]
    [InlineData("the two nearest", """ "ScopeType": 4, "ScopeCond1": "4", "ScopeCond3": "40", "ScopeCond4": "1", "ScopeCond5": "2" """, "de")]
    [InlineData("two at random", """ "ScopeType": 4, "ScopeCond1": "4", "ScopeCond3": "40", "ScopeCond4": "2", "ScopeCond5": "2" """, "gh", 3)]
    [InlineData("all, as there are no more", """ "ScopeType": 4, "ScopeCond1": "4", "ScopeCond3": "40", "ScopeCond4": "2", "ScopeCond5": "4" """, "gedh")]
    [InlineData("the two weakest, turned round", """ "ScopeType": 4, "ScopeCond1": "4", "ScopeCond3": "40", "ScopeCond4": "4", "ScopeCond5": "1", "ScopeCond6": "2" """, "gh")]
    [InlineData("the two strongest, turned round", """ "ScopeType": 4, "ScopeCond1": "4", "ScopeCond3": "40", "ScopeCond4": "4", "ScopeCond5": "0", "ScopeCond6": "2" """, "ed")]
    [InlineData("carriers of a buff", """ "ScopeType": 4, "ScopeCond1": "5", "ScopeCond3": "40", "ScopeCond4": "5", "ScopeCond5": "50", "ScopeCond6": "2" """, "bd")]
    [InlineData("a race", """ "ScopeType": 4, "ScopeCond1": "5", "ScopeCond3": "40", "ScopeCond4": "6", "ScopeCond5": "2", "AirFire": 1 """, "f")]
    [InlineData("a lane, however far ahead", """ "ScopeType": 3, "ScopeCond1": "4", "ScopeCond2": "1", "ScopeCond3": "1" """, "h")]
    [InlineData("nobody in the lane", """ "ScopeType": 3, "ScopeCond1": "4", "ScopeCond2": "1", "ScopeCond3": "1", "ScopeCond4": "1" """, "")]
    [InlineData("an empty lane drops the cast", """ "ScopeType": 3, "ScopeCond1": "4", "ScopeCond2": "0", "ScopeCond3": "-1" """, null)]
    [InlineData("the attack's target", """ "ScopeType": 7 """, "e")]
    [InlineData("the linked units", """ "ScopeType": 11 """, "cb")]
    [InlineData("devil cores", """ "ScopeType": 9, "ScopeCond1": "4" """, "g")]
    [InlineData("no devil on this side", """ "ScopeType": 9, "ScopeCond1": "3" """, null)]
    public void Finds(string what, string fields, string? expected, int draws = 0, int caster = 0)
    {
        // Unit 3, the flyer f, gets race 2 here, which the row for a race looks for. That row
        // needs AirFire as well, as f is left out without it.
        var content = TestContent.Build($$"""
            { "Skill": { "21": { "SkillType": 2, "TiggerCond1": "6", {{fields}} } }, "Unit": { "3": { "Race": 2 } }, {{Buffs}} }
            """);
        var battle = new TestBattle(content, players: 4, seed: 3);
        // The spawning order matters: the letters come from the SIDs, which count up from 0. Units
        // a and b stand 2 apart, and b is found at a range of 1.6 but not at 1.5995, so its body
        // reaches 0.4 towards a.
        KSQuorvexAI[] units =
        [
            battle.Spawn(1, 0, new(4, 5)), battle.Spawn(1, 0, new(6, 5)), battle.Spawn(1, 2, new(3, 7)), battle.Spawn(1, 1, new(5, 7)),
            battle.Spawn(1, 1, new(8, 5)), battle.Spawn(3, 1, new(1, 5)), battle.Spawn(5, 1, new(12, 22)), battle.Spawn(1, 3, new(4, 25)),
        ];
        // Health runs from 100 for a down to 93 for h. The two weakest are h and g, returned as
        // gh, and the two strongest d and e, returned as ed.
        for (var i = 0; i < units.Length; i++)
            units[i].HP.m_Current = 100 - i;
        battle.Sim.Data.Players[1].Entry.Race = KSGlobalEnum.RACE_TYPE.DEVIL;
        // Buffed are b, d and h. The row for carriers takes two at most and goes through everybody
        // in the usual order, so it stops at bd before it gets to h.
        foreach (var marked in new[] { 1, 3, 7 })
            units[marked].Buffs.BindBUFF(50, null, 1, FInt32.One);
        units[0].SetTarget(units[4]);
        // Linked c first and b second, which is the order the scope for linked units returns.
        units[0].Companions.Link(units[2]);
        units[0].Companions.Link(units[1]);

        // With caster 1 the skill belongs to e, whose player was made a devil above, so the scope
        // around the devil's core finds g.
        var owner = caster == 0 ? units[0] : units[4];
        var skill = new KSUnitSkill(content.Skill(21)!, owner) { targetPos = units[3].Position };
        // Only the draws of DoScope should count, so the place is noted once the skill is built.
        // The difference holds as long as the place does not wrap round in between.
        var before = battle.Sim.Data.Random.Place;
        var found = skill.scope.DoScope() ? string.Concat(skill.scope.TargetList.Select(unit => (char)('a' + unit.SID))) : null;
        // The row's text is part of both tuples so that a failure names its row.
        Assert.Equal((what, expected, draws), (what, found, battle.Sim.Data.Random.Place - before));
    }

    [Fact]
    public void A_random_point_lies_within_its_radius()
    {
        var content = TestContent.Build("""{ "Skill": { "21": { "ScopeType": 12, "ScopeCond1": "1", "ScopeCond2": "3" } } }""");
        var battle = new TestBattle(content);
        var skill = new KSCardSkill(battle.Sim, content.Skill(21)!, new(0)) { targetPos = new(2, 0, 5) };
        var quarters = new HashSet<(bool, bool)>();
        for (var i = 0; i < 40; i++)
        {
            Assert.True(skill.scope.DoScope());
            var offset = skill.scope.TargetPos - skill.targetPos;
            // The radius is 3; the extra hundredth leaves room for rounding.
            Assert.InRange(offset.Magnitude.ToFloat(), 0, 3.01f);
            quarters.Add((offset.x > 0, offset.z > 0));
        }
        // Forty points must reach all four quarters around the aimed point, which a wrong sign or
        // a fixed direction would not manage.
        Assert.Equal(4, quarters.Count);
        // Two draws a point make 80, and the place wraps round at 55, so it ends at 25.
        Assert.Equal(80 % 55, battle.Sim.Data.Random.Place);
    }
}
