/*
 * Casts skills from small JSON contents and reads the outcome from SkillCues, which lists the
 * skills cast, from battle.Errors and from the random place, which counts the draws. The Battle
 * helper builds content and battle and hooks the cues in as the view; Cast then plays a skill as a
 * card, with no unit behind it. The test of the announced hit builds its own battle, as it needs a
 * projectile and two units.
 */
namespace Battle.Tests;

public sealed class CastTests
{
    /// <summary>
    /// Chances are out of 10000. At 0 and 10000 the outcome is certain and no draw is made; 9999
    /// costs one. With 6000, skill 21 passes three draws and fails the fourth, which makes four
    /// casts and four draws.
    /// </summary>
    [Theory]
    [InlineData("a follow-up that always comes", 22, 10000, "21 22", 0)]
    [InlineData("one that never comes", 22, 0, "21", 0)]
    [InlineData("one by chance", 22, 9999, "21 22", 1)]
    [InlineData("itself again, until the dice say no", 21, 6000, "21 21 21 21", 4)]
    public void Goes_on_with_another_skill(string what, int next, int prob, string expected, int draws)
    {
        var (battle, cues) = Battle($$"""
            { "Skill": { "21": { "TriggeredSkill": {{next}}, "TriggeredProb": {{prob}} }, "22": { "ScopeType": 6 } } }
            """);
        Cast(battle, 21);
        Assert.Equal((what, expected, draws), (what, string.Join(' ', cues.Cast), battle.Sim.Data.Random.Place));
    }

    [Theory]
    [InlineData(21)]
    [InlineData(22)]
    public void A_circle_of_skills_ends_and_is_reported(int next)
    {
        var (battle, cues) = Battle($$"""
            {
              "Skill": {
                "21": { "TriggeredSkill": {{next}}, "TriggeredProb": 10000 }, "22": { "TriggeredSkill": 21, "TriggeredProb": 10000 }
              }
            }
            """);
        // The list collects what is reported, so that it can be checked below.
        battle.Errors = [];
        Cast(battle, 21);
        // Whether 21 calls itself or takes turns with 22, the chain stops after 127 casts.
        // CastDepth must be back at 0, or later casts would start out partly nested.
        Assert.Equal((127, 0), (cues.Cast.Count, battle.Sim.CastDepth));
        Assert.Contains("inside too many others", Assert.Single(battle.Errors));
        battle.Sim.Hash();
    }

    [Fact]
    public void What_is_missing_is_reported_and_left_out()
    {
        var (battle, cues) = Battle("""
            {
              "Skill": {
                "21": {
                  "SkillType": 2, "TiggerCond1": "11", "ScopeType": 13, "Effect1ID": 98, "Effect2ID": 40, "Effect3ID": 41, "TriggeredSkill": 99,
                  "TriggeredProb": 10000
                },
                "22": { "ProjectileID": 97, "TriggeredSkill": 21, "TriggeredProb": 10000 }
              },
              "Effect": { "40": { "EffectType": 25 }, "41": { "EffectType": 18 } }
            }
            """);
        battle.Errors = [];
        var skill = new KSUnitSkill(battle.Sim.Content.Skill(21)!, battle.Spawn(1, 0, new(3, 5)));
        // Building the skill is enough to report its gaps, in this order: condition, scope,
        // effects, follow-up. The list is compared before the first cast, which may add to it.
        Assert.Equal(
        [
            "KSUnitSkill SkillData[Skill:21] TiggerCond1[11] Miss...", "KSSkill SkillData[Skill:21] ScopeType[13] Miss...",
            "KSSkill Skill[Skill:21] Effect1ID[98] Miss...", "KSEffect EffectData[Effect:40] EffectType[25] Miss...",
            "KSSkill Skill[21] TriggeredSkill[99] Miss...",
        ], battle.Errors);
        skill.Cast();
        skill.CheckConditionThenCast();
        Cast(battle, 22);
        // Three attempts leave a single 21. Skill 22 is not among the cues, as its projectile 97
        // does not exist.
        Assert.Equal([21], cues.Cast);
        Assert.Contains("is not loaded", battle.Errors[^1]);
    }

    /// <summary>The damage on its way counts at once, so that nobody wastes an attack on the dying.</summary>
    [Fact]
    public void A_hit_is_announced_before_it_lands()
    {
        var content = TestContent.Build(
            """
            {
              "Skill": { "20": { "ProjectileID": 60, "ProjectileType": 1 } },
              "Projectile": { "60": { "Speed": 8 } }
            }
            """,
            """{ "projectiles": { "60": "Straight" } }""");
        var battle = new TestBattle(content);
        var (shooter, target) = (battle.Spawn(2, 0, new(3, 5)), battle.Spawn(1, 1, new(7, 5)));
        shooter.SetTarget(target);
        shooter.Skills.CastSkill(0, KSUnitSkill.TRIGGER_ATTACK, direct: true);
        Assert.Equal((1000, 900), (target.HP.m_Current, target.PredictHp));
        // Four units at a quarter of a unit a frame take 16 frames, and the hair that is missing
        // makes it 17. PredictHp fell at the cast; m_Current follows on landing.
        battle.Run(16);
        Assert.Equal((1000, 900), (target.HP.m_Current, target.PredictHp));
        battle.Run(1);
        Assert.Equal((900, 900), (target.HP.m_Current, target.PredictHp));
    }

    private static (TestBattle Battle, SkillCues Cues) Battle(string records)
    {
        var cues = new SkillCues();
        // The nested initializer sets View on the Sim that the battle already has; it does not
        // replace the Sim.
        return (new(TestContent.Build(records)) { Sim = { View = cues } }, cues);
    }

    private static void Cast(TestBattle battle, int skill) =>
        new KSCardSkill(battle.Sim, battle.Sim.Content.Skill(skill)!, new(0)).Cast(new(0), FVector3.Zero, FVector3.Zero);
}
