/*
 * Checks when the trigger condition of a skill says yes. Fires asks a unit's skill 135 times,
 * setting kill count and walking time by hand before each question, and lists the numbers of the
 * checks that fired. Counts_an_area asks a card's skill once about the units around a point.
 * CheckConditon is called directly and no skill is cast, so the timing seen is that of the
 * condition alone.
 */
namespace Battle.Tests;

public sealed class SkillConditionTests
{
    /// <summary>
    /// Takes the place of {0} in a row and adds the demand that an enemy be near; the one that
    /// appears at check 70 meets it.
    /// </summary>
    private const string Range = """ "TiggerCond3": "1", "TiggerCond4": "3", "TiggerCond5": "4" """;

    /// <summary>
    /// A unit is asked a hundred times or more: once a frame, while it walks and kills somebody each time. An enemy stands near
    /// from the 70th time on.
    /// </summary>
    [Theory]
    [InlineData("a cool-down that was over when the skill came", """ "TiggerCond1": "0", "TiggerCond2": "0", "CD": 1 """, "31 63 95 127")]
    [InlineData("a first wait of its own", """ "TiggerCond1": "0", "TiggerCond2": "2", "CD": 1 """, "64 96 128")]
    [InlineData("a cast that stays owed until somebody comes", """ "TiggerCond1": "0", "TiggerCond2": "2", "CD": 1, {0} """, "70 102 134")]
    [InlineData("once and never again", """ "TiggerCond1": "0", "TiggerCond2": "1", "CD": 3600 """, "32")]
    [InlineData("a chance of nothing", """ "TiggerCond1": "0", "TiggerCond2": "1", "CD": 1 """, "", 0)]
    [InlineData("a run-up", """ "TiggerCond1": "1", "TiggerCond2": "4.1875" """, "134 135")]
    [InlineData("a run-up towards somebody", """ "TiggerCond1": "1", "TiggerCond2": "4.1875", {0} """, "134 135")]
    [InlineData("every 50th kill", """ "TiggerCond1": "5", "TiggerCond2": "50" """, "50 100")]
    [InlineData("every 50th kill, near somebody", """ "TiggerCond1": "5", "TiggerCond2": "50", {0} """, "70 100")]
    [InlineData("no kill at all", """ "TiggerCond1": "5", "TiggerCond2": "0" """, "")]
    [InlineData("a death as a passenger", """ "TiggerCond1": "2", "TiggerCond2": "1" """, "")]
    [InlineData("an event that never comes", """ "TiggerCond1": "3" """, "")]
    public void Fires(string what, string fields, string expected, int prob = 10000)
    {
        var content = TestContent.Build(
            "{ \"Skill\": { \"21\": { \"SkillType\": 2, \"TiggerProb\": " + prob + ", " + fields.Replace("{0}", Range) + "} } }");
        var battle = new TestBattle(content);
        var unit = battle.Spawn(2, 0, new(4, 5));
        unit.ChangeState(KSQuorvexAI.SearchMoveStateID);
        unit.Skills.CreateSkill(21);
        // The loop keeps this reference and goes on asking even after the unit has dropped the
        // skill.
        var skill = unit.Skills.GetSkill(content.Skill(21)!.TriggerCode, 21)!;

        var fired = new List<int>();
        for (var check = 1; check <= 135; check++)
        {
            if (check == 70) battle.Spawn(1, 1, new(6, 5));
            unit.TotalKillCount = check;
            unit.m_MoveTime = check * KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
            if (skill.TriggerCond!.CheckConditon()) fired.Add(check);
        }
        Assert.Equal((what, expected), (what, string.Join(' ', fired)));
        // A skill with a CD of 3600 is removed from the unit after it fired; in the other rows it
        // must still be there.
        Assert.Equal(what == "once and never again", unit.Skills.GetSkill(skill.Def.TriggerCode, 21) is null);
    }

    /// <summary>Two fighters and a flyer stand near, one of the fighters with a buff.</summary>
    [Theory]
    [InlineData("anybody, both fighters", "1", "2", "", true)]
    [InlineData("more fighters than there are", "1", "3", "", false)]
    [InlineData("flyers", "2", "1", "", true)]
    [InlineData("all of them", "3", "3", "", true)]
    [InlineData("no flyer", "2", "-1", "", false)]
    [InlineData("one with the buff", "0", "50", "1", true)]
    [InlineData("two with the buff", "0", "50", "2", false)]
    [InlineData("nobody with another buff", "0", "51", "-1", true)]
    public void Counts_an_area(string what, string kind, string first, string second, bool expected)
    {
        var content = TestContent.Build($$"""
            {
              "Skill": { "21": {
                "TiggerCond1": "1", "TiggerCond2": "3", "TiggerCond3": "4", "TiggerCond4": "{{kind}}", "TiggerCond5": "{{first}}",
                "TiggerCond6": "{{second}}" } },
              "Buff": { "50": { "MinDurationTime": 9, "MaxDurationTime": 9 } }
            }
            """);
        var battle = new TestBattle(content);
        battle.Spawn(2, 1, new(4, 5)).Buffs.BindBUFF(50, null, 1, FInt32.One);
        battle.Spawn(2, 1, new(5, 5));
        battle.Spawn(3, 1, new(5, 6));
        // This fighter of the caster's own side and the distant enemy below must not count, or the
        // row that asks for three fighters would come true.
        battle.Spawn(2, 0, new(4, 6));
        battle.Spawn(2, 1, new(12, 5));
        // On a card's skill a TiggerCond1 of 1 counts an area around targetPos, while on the
        // unit's skill above it means a run-up.
        var skill = new KSCardSkill(battle.Sim, content.Skill(21)!, new(0)) { targetPos = battle.Sim.Grid.GridToFPoint(new(5, 5)) };
        Assert.Equal((what, expected), (what, skill.TriggerCond!.CheckConditon()));
    }
}
