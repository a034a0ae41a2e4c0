namespace Battle.Tests;

public sealed class BuffAndSkillEffectTests
{
    private const string EverybodyNear = """ "ScopeType": 4, "ScopeCond1": "4", "ScopeCond3": "9" """;

    /// <summary>Three units, of which the caster's effect binds or removes marks 50 to 52.</summary>
    [Theory]
    [InlineData("one roll for all", 2, "10000 0 10000", "50 52", "50 52", "50 52", 0)]
    [InlineData("a chance, drawn once", 2, "9999 0 0", "50", "50", "50", 1)]
    [InlineData("removed from each by its own roll", 13, "10000 0 9999", "51", "51", "51", 3)]
    public void Buffs(string what, int type, string chances, string first, string second, string third, int draws)
    {
        var prob = chances.Split(' ');
        var battle = EffectBattle.Create(
            $"""
            "EffectType": {type}, "EffectCond1": "50", "EffectCond2": "{prob[0]}", "EffectCond3": "51", "EffectCond4": "{prob[1]}",
            "EffectCond5": "52", "EffectCond6": "{prob[2]}"
            """, EverybodyNear);
        var caster = battle.Spawn(1, 0, new(4, 5));
        var units = Enumerable.Range(5, 3).Select(column => battle.Spawn(1, 1, new((byte)column, 5))).ToArray();
        if (type == 13)
            foreach (var unit in units)
                for (var mark = 50; mark <= 52; mark++)
                    unit.Mark(mark);
        caster.Cast();
        Assert.Equal([first, second, third], units.Select(unit => string.Join(' ', Enumerable.Range(50, 3).Where(unit.Buffs.HasBuff))));
        Assert.Equal((what, draws), (what, battle.Sim.Data.Random.Place));
    }

    /// <summary>A unit that has the skill casts it itself; otherwise the caster does.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Trigger_a_skill(bool isOwn)
    {
        var battle = EffectBattle.Create("""
            "EffectType": 14, "EffectCond1": "20", "EffectCond2": "10000", "EffectCond3": "x", "EffectCond5": "20", "EffectCond6": "0"
            """);
        var (caster, other, prey) = (battle.Spawn(1, 0, new(4, 5)), battle.Spawn(1, 0, new(6, 5)), battle.Spawn(1, 1, new(8, 5)));
        if (isOwn) other.Skills.CreateSkill(20);
        other.SetTarget(prey);
        caster.Cast(other);
        Assert.Equal(isOwn ? (1000, 900) : (900, 1000), (other.HP.m_Current, prey.HP.m_Current));
    }

    /// <summary>The unit starts with the skills 20 and 21. There is no skill 99.</summary>
    [Theory]
    [InlineData(20, "20 0 22 0 0 99 23", "20 21 22 23")]
    [InlineData(21, "21 99 0 0 0 0 20", "20")]
    public void Give_and_take_skills(int type, string ids, string expected)
    {
        var id = ids.Split(' ');
        var battle = EffectBattle.Create(
            $"""
            "EffectType": {type}, "EffectCond1": "{id[0]}", "EffectCond2": "{id[1]}", "EffectCond3": "{id[2]}", "EffectCond4": "{id[3]}",
            "EffectCond5": "{id[4]}", "EffectCond6": "{id[5]}", "EffectCond7": "{id[6]}"
            """,
            """ "ScopeType": 7 }, "22": { "SkillType": 2, "TiggerCond1": "6" }, "23": { "SkillType": 2, "TiggerCond1": "6" """);
        var unit = battle.Spawn(1, 0, new(6, 5));
        unit.Skills.CreateSkill(20);
        unit.Skills.CreateSkill(21);
        battle.Spawn(1, 0, new(4, 5)).Cast(unit);
        var skills = Enumerable.Range(20, 4).Where(skill => unit.Skills.GetSkill(KSUnitSkill.TRIGGER_ATTACK, skill) is not null);
        Assert.Equal(expected, string.Join(' ', skills));
    }
}
