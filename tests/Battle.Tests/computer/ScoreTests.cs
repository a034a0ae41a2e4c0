namespace Battle.Tests;

public sealed class ScoreTests
{
    private const string RatedSpell = """{ "Card": { "107": { "AISpecialRule": 1 } } }""";

    /// <summary>By characteristic: 1 single attacker, 2 tank, 3 many, 4 area attacker.</summary>
    [Theory]
    [InlineData("""{ "Characteristic": 1 }""", """{ "Characteristic": 0 }""", -1)]
    [InlineData("""{ "Characteristic": 3 }""", """{ "Characteristic": 1 }""", 1000)]
    [InlineData("""{ "Characteristic": 1 }""", """{ "Characteristic": 2 }""", 1000)]
    [InlineData("""{ "Characteristic": 4 }""", """{ "Characteristic": 3 }""", 1000)]
    [InlineData("""{ "Characteristic": 2 }""", """{ "Characteristic": 4 }""", 1000)]
    [InlineData("""{ "Characteristic": 4 }""", """{ "Characteristic": 4 }""", -1)]
    [InlineData("""{ "Characteristic": 1, "FlyUnit": 1 }""", """{ "Characteristic": 2 }""", 1100)]
    [InlineData("""{ "Characteristic": 1, "FlyUnit": 1 }""", """{ "Characteristic": 2, "AirFire": 1 }""", 1000)]
    [InlineData("""{ "Characteristic": 4, "FlyUnit": 1 }""", """{ "Characteristic": 4 }""", 99)]
    [InlineData("""{ "Characteristic": 1 }""", """{ "Characteristic": 2, "FlyUnit": 1 }""", -1)]
    [InlineData("""{ "Characteristic": 1, "AirFire": 1 }""", """{ "Characteristic": 2, "FlyUnit": 1 }""", 1000)]
    public void A_unit_is_worth_what_it_can_answer(string unit, string target, int score)
    {
        var content = TestContent.Build($$"""{ "Unit": { "1": {{unit}}, "2": { "AirFire": 0 }, "4": {{target}} } }""");
        Assert.Equal(score, QXStrUsageDynamicUnit.CalculateCharacteristicScore(content.Unit(1)!, content.Unit(4)!));
    }

    [Theory]
    [InlineData(400, 200, 75)] // 350 damage kill it
    [InlineData(1000, 0, 17)]
    public void A_spell_is_worth_the_life_it_takes_and_the_threat_it_ends(int life, int lost, int score)
    {
        var battle = new ComputerBattle(RatedSpell, $$"""{ "Unit": { "1": { "MinHP": {{life}}, "Value": 100, "Threat": 0.5 } } }""");
        var target = battle.Battle.Spawn(1, 1, new(4, 20));
        if (lost > 0) target.UnderAttack(null, lost, forced: true);
        Assert.Equal(score, QXStrUsageDynamicSpell.CalculateTargetScore(battle.Computer().SpellSkills[107]!, target));
    }

    /// <summary>Skill 107 is the spell's, 20 strikes.</summary>
    [Theory]
    [InlineData("""{ "Skill": { "107": {} } }""", 107)]
    [InlineData("""{ "Skill": { "107": { "Effect1ID": 108, "TriggeredSkill": 20 } } }""", 20)]
    [InlineData("""{ "Skill": { "107": { "Effect1ID": 143 } }, "Unit": { "2": { "HitSkill": 0, "OtherSkill3": 20 } } }""", 20)]
    [InlineData("""{ "Skill": { "107": { "Effect1ID": 108, "TriggeredSkill": 108 }, "108": { "TriggeredSkill": 107 } } }""", 107)]
    public void A_spell_is_rated_by_the_skill_that_strikes(string records, int skill)
    {
        var battle = new ComputerBattle(RatedSpell, records);
        Assert.Equal(skill, battle.Computer().SpellSkills[107]!.Def.ID);
    }

    /// <summary>The spell's scope rolls the battle's dice for one of the opponents.</summary>
    [Fact]
    public void Casts_where_most_are_hit_and_leaves_no_trace_of_having_tried()
    {
        var rules = ComputerBattle.Rules(
            """{ "MaxPriority": 1100, "Type1": 4, "Card1ID": 13, "Priority1": -1, "Weight1": 1, "Position1ID": 1 }""",
            positions: """{ "1": { "PositionType": 3 } }""");
        var battle = new ComputerBattle(RatedSpell, rules, """{ "Skill": { "107": { "ScopeCond1": "1" } }, "Unit": { "1": { "Value": 100 } } }""");
        foreach (var cell in (Byte2[])[new(3, 20), new(12, 23), new(14, 23), new(13, 22)])
            battle.Battle.Spawn(1, 1, cell);
        var before = battle.Sim.Hash();

        var cast = battle.Watch(battle.Computer(), 64).Single(seen => seen.Action.ActionType == KSLSAction.CardCast).Action;
        Assert.InRange(cast.GridIndex.x, 12, 14);
        Assert.Equal(before, battle.Sim.Hash());
    }
}
