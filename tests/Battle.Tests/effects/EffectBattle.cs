namespace Battle.Tests;

/// <summary>A battle in which units cast skill 21 with the effect 31 that a test describes.</summary>
internal static class EffectBattle
{
    /// <summary>Marks without any effect of their own, and a second of ice.</summary>
    private const string Marks = """
        "50": { "MinDurationTime": 9, "MaxDurationTime": 9 }, "51": { "MinDurationTime": 9, "MaxDurationTime": 9 },
        "52": { "MinDurationTime": 9, "MaxDurationTime": 9 }, "53": { "BuffEffect": 11, "MinDurationTime": 1, "MaxDurationTime": 1 }
        """;

    /// <param name="effect">The fields of the effect.</param>
    /// <param name="skill">The fields of its skill; by default it is aimed at the attack's target.</param>
    /// <param name="records">Whole records more, by kind.</param>
    public static TestBattle Create(
        string effect, string skill = """ "ScopeType": 7 """, string records = "", string units = "{}", int players = 2) =>
        new(TestContent.Build($$"""
            {
              "Skill": { "21": { "SkillType": 2, "TiggerCond1": "6", "Effect1ID": 31, {{skill}} } },
              "Effect": { "31": { {{effect}} } },
              "Buff": { {{Marks}} }
              {{records}}
            }
            """, units), players);

    public static void Cast(this KSQuorvexAI caster, KSQuorvexAI? target = null, FVector3? at = null)
    {
        caster.SetTarget(target);
        new KSUnitSkill(caster.Sim.Content.Skill(21)!, caster) { targetPos = at ?? target?.Position ?? caster.Position }.Cast();
    }

    public static void Mark(this KSQuorvexAI unit, int buff) => unit.Buffs.BindBUFF(buff, null, 1, FInt32.One);

    public static string Names(this IEnumerable<KSQuorvexAI> units) => string.Concat(units.Select(unit => (char)('a' + unit.SID)));
}
