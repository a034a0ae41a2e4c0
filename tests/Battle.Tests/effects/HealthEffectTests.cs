namespace Battle.Tests;

/// <summary>Damage, taunts, deaths and recycling.</summary>
public sealed class HealthEffectTests
{
    [Theory]
    [InlineData("by level", """ "EffectCond1": "0", "LevelValue1": 100, "LevelValue2": 0.1 """, 121)]
    [InlineData("fixed", """ "EffectCond1": "1", "EffectCond3": "50" """, 50)]
    [InlineData("in whole lives", """ "EffectCond1": "1", "EffectCond2": "1", "EffectCond3": "1" """, 1000)]
    [InlineData("by the square of the distance", """ "EffectCond1": "2", "EffectCond2": "1", "EffectCond3": "2", "EffectCond4": "9" """, 12)]
    [InlineData("by distance up to a limit", """ "EffectCond1": "2", "EffectCond2": "1", "EffectCond3": "2", "EffectCond4": "9" """, 27, 1, 9)]
    [InlineData("by distance, switched off", """ "EffectCond1": "2", "EffectCond3": "2", "EffectCond4": "9" """, 0)]
    [InlineData("half to a core", """ "EffectCond1": "1", "EffectCond3": "51", "TowerDamageMultiplier": 0.5 """, 25, 5)]
    [InlineData("of no known kind", """ "EffectCond1": "3", "EffectCond3": "50" """, 0)]
    public void Damage(string what, string effect, int expected, int target = 1, int column = 6)
    {
        var battle = EffectBattle.Create(""" "EffectType": 1, """ + effect);
        var (caster, victim) = (battle.Spawn(1, 0, new(4, 5), level: 3), battle.Spawn(target, 1, new((byte)column, 5)));
        caster.Cast(victim);
        Assert.Equal((what, expected), (what, victim.HP.m_Maxmal - victim.HP.m_Current));
    }

    [Fact]
    public void A_kill_counts_once()
    {
        var battle = EffectBattle.Create(
            """ "EffectType": 1, "EffectCond1": "1", "EffectCond3": "400" """,
            """ "ScopeType": 4, "ScopeCond1": "4", "ScopeCond3": "9" """);
        var caster = battle.Spawn(1, 0, new(4, 5));
        var victims = Enumerable.Range(5, 3).Select(column => battle.Spawn(2, 1, new((byte)column, 5))).ToArray();
        caster.Cast();
        Assert.Equal((100, 0), (victims[0].HP.m_Current, caster.TotalKillCount));
        caster.Cast();
        caster.Cast();
        Assert.All(victims, victim => Assert.True(victim.IsDead));
        Assert.Equal(3, caster.TotalKillCount);
    }

    [Fact]
    public void Death_counts_the_dead_too_and_recycling_counts_nobody()
    {
        var battle = EffectBattle.Create(""" "EffectType": 22 """);
        var (caster, victim) = (battle.Spawn(1, 0, new(4, 5)), battle.Spawn(2, 1, new(6, 5)));
        caster.Cast(victim);
        caster.Cast(victim);
        Assert.Equal((true, 2), (victim.IsDead, caster.TotalKillCount));

        battle = EffectBattle.Create(""" "EffectType": 12 """);
        (caster, victim) = (battle.Spawn(1, 0, new(4, 5)), battle.Spawn(2, 1, new(6, 5)));
        caster.Cast(victim);
        Assert.Equal((false, true, 0), (victim.IsDead, victim.WillDestroy, caster.TotalKillCount));
    }

    [Fact]
    public void A_taunt_forces_a_target()
    {
        var battle = EffectBattle.Create(""" "EffectType": 8 """);
        var (caster, victim) = (battle.Spawn(2, 0, new(4, 5)), battle.Spawn(2, 1, new(6, 5)));
        caster.Cast(victim);
        Assert.Same(caster, victim.HiTarget);
    }
}
