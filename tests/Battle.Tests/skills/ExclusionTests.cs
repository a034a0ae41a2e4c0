/*
 * Checks which units the SkillScopeExcluded rules keep out and what is logged for broken ones. The
 * local Out runs one rule over a building, a plain fighter and a fighter with buff 41, and names
 * those kept out in that fixed order.
 */
namespace Battle.Tests;

public sealed class ExclusionTests
{
    [Fact]
    public void Rules_keep_out_by_type_by_buff_and_by_list_even_one_that_names_itself()
    {
        var log = new List<string>();
        // Rule 1 must bear the double space and the x. Rule 3 names itself, two working rules and
        // the missing 9: it has to end, and it keeps out whoever rule 1 or rule 2 does.
        var content = TestContent.Build("""
            {
              "SkillScopeExcluded": {
                "1": { "ExcludedType": 1, "ExcludedPara1": "2  x" }, "2": { "ExcludedType": 2, "ExcludedPara1": "40 41" },
                "3": { "ExcludedType": 3, "ExcludedPara1": "3 1 2 9" }, "4": { "ExcludedType": 1, "ExcludedPara1": "0" }, "5": { "ExcludedType": 7 }
              },
              "Buff": { "41": { "MinDurationTime": 9, "MaxDurationTime": 9 } }
            }
            """, log: new Lines(log));
        var battle = new TestBattle(content);
        var (building, fighter, buffed) = (battle.Spawn(4, 0, new(4, 5)), battle.Spawn(2, 0, new(9, 5)), battle.Spawn(2, 0, new(12, 5)));
        buffed.Buffs.BindBUFF(41, null, 1, FInt32.One);
        Assert.Equal("building", Out(1));
        Assert.Equal("buffed", Out(2));
        Assert.Equal("building buffed", Out(3));
        Assert.Equal("", Out(4));
        Assert.Null(content.Exclusion(5));
        // Rule 3 is asked for three units, yet the missing 9 is logged once.
        Assert.Equal(["[KSScopeExcludedDataCenter] CreateSkillScopeExcluded[9] Miss...", "[KSScopeExcludedDataCenter] CreateSkillScopeExcluded[5] Type Miss..."], log);

        string Out(int rule) => string.Join(' ', new[] { (building, "building"), (fighter, "fighter"), (buffed, "buffed") }
            .Where(unit => content.Exclusion(rule)!.CheckExcluded(unit.Item1)).Select(unit => unit.Item2));
    }

    private sealed class Lines(List<string> to) : IBattleLog
    {
        public void Write(string line) => to.Add(line);
    }
}
