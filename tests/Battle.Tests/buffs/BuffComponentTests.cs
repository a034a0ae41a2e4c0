/*
 * Checks buff effects through the numbers and flags that a unit shows while it carries them. Unit
 * builds a battle whose content holds the given buffs, numbered from 40 in their order, and spawns
 * one unit; Bind then puts the first few on it. Tests that look at the time after a buff remove it
 * and run frames, because removal takes effect in a frame and not in the call.
 */
namespace Battle.Tests;

/// <summary>What each kind of buff does to its unit.</summary>
public sealed class BuffComponentTests
{
    /// <summary>
    /// Nine seconds are 288 frames, longer than any test here runs, so no buff ends by its own
    /// time.
    /// </summary>
    private const string Long = """ "MinDurationTime": 9, "MaxDurationTime": 9 """;

    /// <summary>What becomes of 100, or of a range, speed or interval of 2, under buffs of a card of level 3, half-way up.</summary>
    [Theory]
    [InlineData("unchanged without a buff", 100, 5)]
    [InlineData("a value, and a share of the whole", 170, 5, "0 0 50", "0 1 2000")]
    [InlineData("growing with the level", 112, 5, "1 2 10 0.1")]
    [InlineData("between two values", 103, 5, "1 0 1 4")]
    [InlineData("of no known growth", 100, 5, "2 0 50")]
    [InlineData("twice as far", 4, 7, "0 1 10000")]
    [InlineData("half a unit further", 2.5, 7, "0 0 0.5")]
    [InlineData("further by whole steps", 3.5, 7, "1 0 0.5 3")]
    [InlineData("at half the speed", 1, 4, "0 1 -5000")]
    [InlineData("never backwards", 0, 4, "0 1 -5000", "0 1 -7000")]
    [InlineData("attacking faster", 1.5, 6, "0 1 -2500")]
    public void Values(string what, double expected, int effect, params string[] buffs)
    {
        // Shares are in ten-thousandths and are taken of the base value: 100 + 50 + 20 is 170.
        // Shares add up before they apply, so -5000 and -7000 make -12000, which is held at 0.
        var (_, unit) = Unit(buffs.Select(buff => $"\"BuffEffect\": {effect}, {Conds(buff)}"));
        Bind(unit, buffs.Length);
        // Between two values, the half-way step counts as a whole number: from 1 to 4 it is 1.5,
        // counted as 2, which gives 103; from 0.5 to 3 it is 1.25, counted as 1, which gives 3.5.
        double value = effect switch
        {
            4 => unit.Buffs.GetFinalMoveSpeed(2).ToDouble(),
            5 => unit.Buffs.GetFinalAttack(100),
            6 => unit.Buffs.GetFinalAtkSpeed(2).ToDouble(),
            _ => unit.Buffs.GetFinalAtkRange(2).ToDouble(),
        };
        Assert.Equal((what, expected), (what, value));
    }

    /// <summary>A unit of 500 health is hit by 20 and by 25.</summary>
    [Theory]
    [InlineData("a shield takes 30", 15, 0, "\"BuffEffect\": 2, {0 0 30}")]
    [InlineData("a shield of a tenth of the health", 0, 1, "\"BuffEffect\": 2, {0 1 1000}")]
    [InlineData("a shield that breaks at the first hit", 25, 0, "\"BuffEffect\": 2, {0 0 30}, \"BuffCancel1\": \"2\", \"Cancel1Cond1\": \"0\", \"Cancel1Cond2\": \"1\"")]
    [InlineData("no damage at all", 0, 1, "\"BuffEffect\": 3, {0}")]
    [InlineData("no debuffs, but damage", 45, 1, "\"BuffEffect\": 3, {1}")]
    public void Keeps_damage_off(string what, int damage, int buffsLeft, string buff)
    {
        // A shield of 30 takes the 20 and has 10 left for the 25, so 15 come through. A tenth of
        // 500 is 50, which outlasts both hits. The shield that breaks takes the first hit whole
        // and none of the second.
        var (battle, unit) = Unit([buff]);
        Bind(unit, 1);
        unit.UnderAttack(null, 20, forced: false);
        unit.UnderAttack(null, 25, forced: false);
        // A used-up buff leaves the list only in the next frame, so count after it.
        battle.Run(1);
        Assert.Equal((what, 500 - damage, buffsLeft), (what, unit.HP.m_Current, unit.Buffs.buffList.Count));
    }

    /// <summary>The unit carries a removable buff, two debuffs, and then becomes immune.</summary>
    [Theory]
    [InlineData("1", "40")]
    [InlineData("0", "40 41 42")]
    [InlineData("3 42", "40 41")]
    public void Keeps_debuffs_off(string immunity, string left)
    {
        // The immunity is number 43 and is bound last, so it must drop debuffs that are already
        // there. Binding the first three again then shows that it also keeps new ones off.
        var (battle, unit) = Unit(["\"BuffType\": 1", "\"BuffType\": 3", "\"BuffType\": 5", "\"BuffEffect\": 3, {" + immunity + "}"]);
        Bind(unit, 4);
        battle.Run(1);
        Bind(unit, 3);
        Assert.Equal(left, string.Join(' ', Enumerable.Range(40, 3).Where(unit.Buffs.HasBuff)));
    }

    /// <summary>Health and its limit under the buff and after it; before, the unit has 250 of 500.</summary>
    [Theory]
    [InlineData("raised in proportion", "0 1 10000", "500/1000", "500/500")]
    [InlineData("lowered", "0 0 -300", "200/200", "200/500")]
    public void Changes_the_highest_health(string what, string buff, string during, string after)
    {
        // Doubling the limit takes 250/500 to 500/1000, but the way back only cuts health to the
        // limit and does not halve it. A lowered limit likewise cuts 250 to 200, and the lost 50
        // do not return.
        var (battle, unit) = Unit(["\"BuffEffect\": 8, \"BuffRule\": 3, {" + buff + "}"]);
        unit.HP.m_Current = 250;
        Bind(unit, 1);
        // The second one adds up, but is never given, so it is not taken away either.
        Bind(unit, 1);
        Assert.Equal((what, during), (what, $"{unit.HP.m_Current}/{unit.HP.m_Maxmal}"));
        unit.Buffs.RemoveBuff(40);
        battle.Run(1);
        Assert.Equal((what, after), (what, $"{unit.HP.m_Current}/{unit.HP.m_Maxmal}"));
    }

    [Fact]
    public void Heals_by_the_damage_dealt()
    {
        // Half of the 60 dealt is 30, added within the call itself, without a frame.
        var (battle, unit) = Unit(["\"BuffEffect\": 10, {0 1 5000}"]);
        unit.HP.m_Current = 100;
        Bind(unit, 1);
        battle.Spawn(1, 1, new(5, 5)).UnderAttack(unit, 60, forced: false);
        Assert.Equal(130, unit.HP.m_Current);
    }

    [Fact]
    public void Freezes_until_the_last_ice_melts()
    {
        // Two buffs freeze the unit at once. Taking the first away must neither thaw it nor let it
        // check skills again; only the second does.
        var (battle, unit) = Unit(["\"BuffEffect\": 11", "\"BuffEffect\": 11"]);
        battle.Run(20);
        Bind(unit, 2);
        Assert.True(unit.IsIn<KSFrozenLogic>());
        Assert.False(SkillCheck(unit).Enabled);
        unit.Buffs.RemoveBuff(40);
        battle.Run(2);
        Assert.True(unit.IsIn<KSFrozenLogic>());
        Assert.False(SkillCheck(unit).Enabled);
        unit.Buffs.RemoveBuff(41);
        battle.Run(2);
        Assert.Equal((KSQuorvexAI.SearchMoveStateID, true), (unit.CurrentState!.m_StateID, SkillCheck(unit).Enabled));
    }

    /// <summary>Weight, invisibility, and skills given: there under the buff, gone after it.</summary>
    [Theory]
    [InlineData("\"BuffEffect\": 12, {4}", "4 True True -")]
    [InlineData("\"BuffEffect\": 13", "2 False True -")]
    [InlineData("\"BuffEffect\": 13, {2}", "2 False False -")]
    [InlineData("\"BuffEffect\": 16, {21 10000}", "2 True True 21")]
    [InlineData("\"BuffEffect\": 17, {5 21}", "2 True True 21 far")]
    public void Lasts_as_long_as_the_buff(string buff, string during)
    {
        var (battle, unit) = Unit([buff]);
        Bind(unit, 1);
        Assert.Equal(during, Look(unit));
        unit.Buffs.RemoveBuff(40);
        battle.Run(1);
        Assert.Equal("2 True True -", Look(unit));
    }

    /// <summary>
    /// Puts what these buffs can change into one line: weight, can be targeted, is visible, skill
    /// 21 if held, and "far" if the range buff names skill 21 and turns a range of 2 into 5.
    /// </summary>
    private static string Look(KSQuorvexAI unit) =>
        $"{unit.mWeight} {unit.IsCanBeTarget} {unit.IsAIVisible} {(unit.Skills.GetSkill(KSUnitSkill.TRIGGER_ATTACK, 21) is null ? "-" : "21")}"
        + (unit.Buffs.HasRangeBuff() == 21 && unit.Buffs.GetFinalAtkRange(2) == 5 ? " far" : "");

    /// <summary>
    /// Throws unless the global state holds exactly one such logic.
    /// </summary>
    private static KSBehavior SkillCheck(KSQuorvexAI unit) => unit.GlobalState!.LoopLogic.Single(logic => logic is KSSkillCheckLogic);

    /// <summary>Parameters stand between braces, or alone, with spaces between them.</summary>
    private static string Conds(string values) =>
        string.Join(", ", values.Split(' ').Select((value, i) => $"\"BuffCond{i + 1}\": \"{value}\""));

    private static (TestBattle Battle, KSQuorvexAI Unit) Unit(IEnumerable<string> buffs)
    {
        // Each buff gets its own subclass, so that they do not displace each other. Braces are
        // replaced by parameters: {0 1 1000} becomes BuffCond1 "0", BuffCond2 "1" and BuffCond3
        // "1000".
        var records = buffs.Select((buff, i) =>
        {
            var open = buff.IndexOf('{', StringComparison.Ordinal);
            if (open >= 0)
            {
                var close = buff.IndexOf('}', StringComparison.Ordinal);
                buff = buff[..open] + Conds(buff[(open + 1)..close]) + buff[(close + 1)..];
            }
            return $"\"{40 + i}\": {{ {Long}, \"BuffSubClass\": \"{i}\", {buff} }}";
        });
        var battle = new TestBattle(TestContent.Build($$"""
            { "Buff": { {{string.Join(", ", records)}} }, "Skill": { "21": { "SkillType": 2, "TiggerCond1": "6" } } }
            """));
        return (battle, battle.Spawn(2, 0, new(4, 5)));
    }

    private static void Bind(KSQuorvexAI unit, int count)
    {
        for (var i = 0; i < count; i++)
            unit.Buffs.BindBUFF(40 + i, null, 3, FInt32.Half);
    }
}
