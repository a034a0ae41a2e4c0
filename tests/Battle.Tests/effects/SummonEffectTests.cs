namespace Battle.Tests;

public sealed class SummonEffectTests
{
    [Theory]
    [InlineData("at the caster", "0", 4, 5)]
    [InlineData("at the boss", "1", 8, 3)]
    [InlineData("across the middle", "2", 13, 5)]
    [InlineData("at the aimed point", "3", 7, 9)]
    [InlineData("where the scope ended", "5", 4, 5)]
    public void Place(string what, string place, byte x, byte y)
    {
        var battle = EffectBattle.Create(
            $""" "EffectType": 7, "EffectCond1": "1", "EffectCond2": "10000", "EffectCond3": "1", "EffectCond4": "{place}" """,
            """ "ScopeType": 0 """);
        battle.Sim.Scene.DevilStartPos[0] = new(8, 3);
        battle.Spawn(1, 0, new(4, 5)).Cast(at: battle.Sim.Grid.GridToFPoint(new(7, 9)));
        Assert.Equal((what, new Byte2(x, y)), (what, battle.Sim.Grid.FPointToGrid(Newest(battle).Position)));
    }

    /// <summary>The caster has 50 of 200 health and is half-way up its levels.</summary>
    [Theory]
    [InlineData("0", 1000, 1000)]
    [InlineData("1", 250, 1000)]
    [InlineData("2", 50, 200)]
    public void Health_and_level(string kind, int health, int highest)
    {
        var battle = EffectBattle.Create(
            $"""
            "EffectType": 7, "EffectCond1": "1", "EffectCond2": "10000", "EffectCond3": "2", "EffectCond5": "{kind}",
            "LevelValue1": 1, "LevelValue2": 9
            """,
            """ "ScopeType": 0 """);
        var caster = battle.Spawn(1, 0, new(4, 5), level: 5, maxLevel: 9);
        (caster.HP.m_Maxmal, caster.HP.m_Current) = (200, 50);
        caster.Cast();
        var summoned = Newest(battle);
        Assert.Equal((2, 5), (summoned.SID, summoned.Level));
        Assert.Equal((health, highest, health), (summoned.HP.m_Current, summoned.HP.m_Maxmal, summoned.PredictHp));
    }

    [Fact]
    public void On_both_tower_cells_of_a_fusion_player()
    {
        var battle = EffectBattle.Create(""" "EffectType": 19, "EffectCond1": "1" """, """ "ScopeType": 0 """);
        (battle.Sim.Scene.FusionLeftTowerPos[0], battle.Sim.Scene.FusionRightTowerPos[0]) = (new(3, 7), new(14, 7));
        battle.Spawn(1, 0, new(4, 5), level: 4).Cast();
        var units = battle.Sim.Units.AIUnitTypeMap(0, KSGlobalEnum.UNIT_TYPE.BUILDING);
        Assert.Equal(
            [(new Byte2(14, 7), 4), (new Byte2(3, 7), 4)],
            Enumerable.Range(0, 2).Select(i => (battle.Sim.Grid.FPointToGrid(units[i].Position), units[i].Level)));
    }

    private static KSQuorvexAI Newest(TestBattle battle) => battle.Sim.Units.AIUnitTypeMap(0, KSGlobalEnum.UNIT_TYPE.BUILDING)[0];
}
