/*
 * Follows projectiles frame by frame, from the cast to the hit and on to their removal from the
 * scene. Content builds skill 20, which launches projectile 60, and skill 22 as a visible
 * follow-up; each test adds its own JSON fields and picks the kind of flight. A shooter is then
 * given skill 20 and a target before CastSkill, and the damage is read as health lost from 1000.
 */
namespace Battle.Tests;

/// <summary>
/// Projectiles fly a quarter of a unit a frame, or a hair less, since directions come out a little short. The caster shoots from
/// cell 3, 5 along the row.
/// </summary>
public sealed class ProjectileTests
{
    /// <summary>
    /// This piece ends with a comma, so more fields must follow it. The projectile text handed to
    /// Content has to begin with one instead.
    /// </summary>
    private const string Launch = """ "ProjectileID": 60, "TriggeredSkill": 22, """;

    private static BattleContent Content(string kind, string skill, string projectile = "") => TestContent.Build(
        $$"""
        {
          "Skill": {
            "20": { "TriggeredProb": 10000, {{skill}} },
            "22": { "ScopeType": 6 }
          },
          "Projectile": { "60": { "Speed": 8 {{projectile}} } }
        }
        """,
        $$"""{ "projectiles": { "60": "{{kind}}" } }""");

    [Theory]
    [InlineData("a target that walked away is hit all the same", """ "ProjectileType": 1 """, "100 0")]
    [InlineData("whoever the scope finds on arrival", """ "ProjectileType": 2, "ScopeType": 4, "ScopeCond1": "4", "ScopeCond2": "1", "ScopeCond3": "1" """, "0 100")]
    [InlineData("nobody there, yet the next skill comes", """ "ProjectileType": 2, "ScopeType": 9, "ScopeCond1": "4" """, "0 0")]
    public void Straight(string what, string skill, string damage)
    {
        var battle = new TestBattle(Content("Straight", Launch + skill));
        var cues = new SkillCues();
        battle.Sim.View = cues;
        var (shooter, target, other) = (battle.Spawn(1, 0, new(3, 5)), battle.Spawn(1, 1, new(7, 5)), battle.Spawn(1, 1, new(12, 5)));
        shooter.Skills.CreateSkill(20);
        shooter.SetTarget(target);
        // The two enemies trade places right after the cast. The flight still takes the 17 frames
        // to the old spot, 4 units away, where the other now stands. Type 1 hurts the chosen
        // target at its new place, while type 2 lets the scope search around the arrival.
        shooter.Skills.CastSkill(0, KSUnitSkill.TRIGGER_ATTACK, direct: true);
        (target.Position, other.Position) = (other.Position, target.Position);
        battle.Run(16);
        Assert.Equal([20], cues.Cast);
        battle.Run(1);
        Assert.Equal((what, damage), (what, $"{1000 - target.HP.m_Current} {1000 - other.HP.m_Current}"));
        Assert.Equal([20, 22], cues.Cast);
        // A spent projectile stays in the scene until the next frame clears it.
        battle.Run(1);
        Assert.Empty(battle.Sim.Scene.Projectiles);
    }

    /// <summary>It flies 6 units whatever the distance, and hits who is within half a unit of its way.</summary>
    [Theory]
    [InlineData("Direction", 25, "100 100 0 0")]
    [InlineData("Boomerang", 50, "100 100 0 100")]
    public void Through_everybody(string kind, int frames, string damage)
    {
        var battle = new TestBattle(Content(kind, Launch + """ "ProjectileType": 1 """, """, "Para1": 6, "Para2": 0.5 """));
        var shooter = battle.Spawn(1, 0, new(3, 5));
        // On a row from x = 3 to x = 9 the first two stand in the way. The third is a whole unit
        // aside and is spared. The fourth starts far off and is moved in later.
        KSQuorvexAI[] targets =
            [battle.Spawn(1, 1, new(5, 5)), battle.Spawn(1, 1, new(8, 5)), battle.Spawn(1, 1, new(6, 6)), battle.Spawn(1, 1, new(6, 9))];
        shooter.Skills.CreateSkill(20);
        shooter.SetTarget(targets[0]);
        shooter.Skills.CastSkill(0, KSUnitSkill.TRIGGER_ATTACK, direct: true);
        // After 23 frames the projectile is near x = 8.75, so a unit put at x = 4 can be met on
        // the way back alone.
        battle.Run(23);
        // Late for the way out, in time for the way back.
        targets[3].Position = battle.Sim.Grid.GridToFPoint(new(4, 5));
        // Six units take 24 frames and the missing hair one more: 25 one way, 50 there and back.
        // Up to the last frame the projectile must still be alive.
        battle.Run(frames - 24);
        Assert.Single(battle.Sim.Scene.Projectiles, projectile => !projectile.Expired);
        battle.Run(1);
        Assert.Single(battle.Sim.Scene.Projectiles, projectile => projectile.Expired);
        // The boomerang passes the first two twice, yet each loses 100: a unit is hit once per
        // throw.
        Assert.Equal(damage, string.Join(' ', targets.Select(target => 1000 - target.HP.m_Current)));
    }

    /// <summary>Three hits at most, each at the nearest unit not yet hit, with or without a projectile in between.</summary>
    [Theory]
    [InlineData(0, 3, "100 100 100 0")]
    [InlineData(0, 9, "100 100 100 100")]
    [InlineData(60, 3, "100 100 100 0")]
    public void Bounces_on(int projectile, int hits, string damage)
    {
        // The skill names itself as its follow-up, so the bounces are repeated casts. ScopeCond2
        // caps the hits, and with 9 allowed the chain ends when all four units have been hit.
        var battle = new TestBattle(Content("Straight", $"""
            "ProjectileID": {projectile}, "ProjectileType": 1, "TriggeredSkill": 20, "ScopeType": 5, "ScopeCond1": "4", "ScopeCond2": "{hits}",
            "ScopeCond3": "3", "ScopeCond4": "0"
            """));
        var shooter = battle.Spawn(1, 0, new(3, 5));
        KSQuorvexAI[] targets =
            [battle.Spawn(1, 1, new(5, 5)), battle.Spawn(1, 1, new(7, 5)), battle.Spawn(1, 1, new(9, 5)), battle.Spawn(1, 1, new(11, 5))];
        shooter.Skills.CreateSkill(20);
        shooter.SetTarget(targets[0]);
        for (var attack = 1; attack <= 2; attack++)
        {
            shooter.Skills.CastSkill(0, KSUnitSkill.TRIGGER_ATTACK, direct: true);
            battle.Run(60);
            // Dividing by the number of attacks expects the same damage from both, so the second
            // must start with no memory of whom the first one hit.
            Assert.Equal(damage, string.Join(' ', targets.Select(target => (1000 - target.HP.m_Current) / attack)));
        }
    }
}
