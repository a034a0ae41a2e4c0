/*
 * Checks that a running battle stops allocating memory once it has warmed up. Eight fighters in
 * four opposed pairs carry a healing buff, a shield and an attack buff, and their skills keep
 * looking for targets. The same 200 frames are run twice: the first run lets lists and caches
 * grow, and the second is measured. The health check at the end proves that the fight really took
 * place.
 */
namespace Battle.Tests;

public sealed class SteadyFrameTests
{
    /// <summary>Fighters who strike each other, with skills that look around, buffs that heal, and shields.</summary>
    [Fact]
    public void A_frame_in_which_nothing_is_made_allocates_nothing()
    {
        var battle = new TestBattle(TestContent.Build("""
            {
              "Unit": { "2": { "MinHP": 50000, "DisplayedSkill1": 21, "DisplayedSkill2": 22 } },
              "Skill": {
                "21": {
                  "SkillType": 2, "TiggerCond1": "0", "TiggerCond2": "1", "TiggerCond3": "1", "TiggerCond4": "4", "TiggerCond5": "4",
                  "TiggerProb": 9000, "CD": 0.5, "ScopeType": 4, "ScopeCond1": "4", "ScopeCond3": "4", "ScopeCond4": "1",
                  "ScopeCond5": "1", "Effect1ID": 30, "Effect2ID": 31
                },
                "22": {
                  "SkillType": 2, "TiggerCond1": "4", "TiggerCond2": "4", "TiggerCond3": "4", "TiggerCond4": "3", "TiggerCond5": "1",
                  "Effect1ID": 31
                }
              },
              "Effect": { "31": { "EffectType": 13, "EffectCond1": "99", "EffectCond2": "5000" } },
              "Buff": {
                "40": {
                  "BuffSubClass": "a", "BuffEffect": 9, "BuffCond1": "0", "BuffCond3": "10", "Interval": 0.25,
                  "MinDurationTime": 99, "MaxDurationTime": 99
                },
                "41": {
                  "BuffSubClass": "b", "BuffEffect": 2, "BuffCond1": "0", "BuffCond3": "50", "Interval": 0.5,
                  "MinDurationTime": 99, "MaxDurationTime": 99
                },
                "42": {
                  "BuffSubClass": "c", "BuffEffect": 5, "BuffCond1": "0", "BuffCond2": "1", "BuffCond3": "500",
                  "MinDurationTime": 99, "MaxDurationTime": 99
                }
              }
            }
            """));
        for (var i = 0; i < 8; i++)
        {
            // Neighbouring values of i share a column and differ in seat and row: 0 stands at (5,
            // 8), 1 at (5, 9), 2 at (6, 8).
            var unit = battle.Spawn(2, i & 1, new((byte)(5 + i / 2), (byte)(8 + (i & 1))));
            for (var buff = 40; buff <= 42; buff++)
                unit.Buffs.BindBUFF(buff, null, 1, FInt32.One);
        }
        battle.Run(200);
        Assert.Equal(0, Allocations.Of(() => battle.Run(200)));
        var units = battle.Sim.Units.AliveAIs;
        // Below 50000 means that each was hurt in spite of healing and shield, and at least 1 that
        // none died, so the measured frames held no death.
        Assert.All(Enumerable.Range(0, 8), i => Assert.InRange(units[i].HP.m_Current, 1, 49999));
    }
}
