/*
 * Feeds the record builder small wrong records and checks what it tells: the file, the line and
 * the text of the mistake. The theory wraps a few fields in a record of a full file and finds the
 * expected line through the marker "// <", so no case carries a line number. The two facts write
 * whole files instead and compare lines only, once for many mistakes in one build and once for
 * records that would contain or copy themselves without end. RecordFixture writes the files, runs
 * the builder and deletes the folder afterwards.
 */
namespace Content.Tests;

public class MistakeTests
{
    /// <summary>Each case: the record, with the wrong line marked, and what the message must say.</summary>
    [Theory]
    [InlineData("Card", "'Cost': 3,\n'Prise': 3, // <", "Card has no field Prise")]
    [InlineData("Card", "\n'cost': 3, // <", "Cost?")]
    [InlineData("Card", "'Cost': 3.5, // <", "whole number")]
    [InlineData("Card", "'Cost': 'three', // <", "whole number")]
    [InlineData("Card", "'DeployTime': 'soon', // <", "a number")]
    [InlineData("Card", "'Type': 'ARMI', // <", "CORE, ARMY")]
    [InlineData("Card", "'Type': 1, // <", "CORE, ARMY")]
    [InlineData("Card", "'CallID': 77, // <", "no Unit or Skill 77")]
    [InlineData("Card", "'CallID': '@nobody', // <", "no Unit or Skill nobody")]
    [InlineData("Card", "'CallID': '@Effect/burn', // <", "not Effect")]
    [InlineData("Card", "'CallID': { '@Effect': {} }, // <", "not Effect")]
    [InlineData("Card", "'CallID': { // <\n},", "which kind of record")]
    [InlineData("Card", "'Name': '@NOTHING', // <", "no String NOTHING")]
    [InlineData("Card", "'Name': 'Level {0', // <", "placeholders")]
    [InlineData("Card", "'Prefabs': '100  100', // <", "single blanks")]
    [InlineData("Card", "'Prefabs': [\n'@archer',\n101, // <\n],", "no Unit or Projectile 101")]
    [InlineData("Card", "'OpenDate': '2027-02-30 00:00:00', // <", "no date")]
    [InlineData("Card", "'OpenDate': null, // <", "leave OpenDate out")]
    [InlineData("Card", "'like': '@archer', // <", "no Card \"@archer\" to be like")]
    [InlineData("Card", "'CallID': '@archer',\n'Prefabs': '', // <", "can bring Unit:100")]
    [InlineData("Skill", "'Effect1ID': {\n'EffectType': 'BUFF',\n'EffectCond1': '100', // <\n},", "no Buff 100")]
    [InlineData("Skill", "'Effect1ID': { 'EffectType': 2, 'EffectCond1': '@slow' }, // <", "no Buff slow")]
    [InlineData("Resources", "'Type': 'Gold', // <", "Resource, Stone")]
    [InlineData("Limit", "'Target': 'Cart:5', // <", "no identity")]
    [InlineData("Limit", "'Target': 'Unit:5', // <", "no Unit 5")]
    [InlineData("ArenaConfig", "'Donate': '1,2,3', // <", "4 whole numbers")]
    [InlineData("ArenaConfig", "'Donate': '', // <", "4 whole numbers")]
    [InlineData("Drop", "'Drop1': 'Unit:100  Unit:100', // <", "no identity")]
    [InlineData("Drop", "'Number1': '1, 2,x', // <", "whole numbers")]
    [InlineData("ChestConfig", "'Normal': 1, // <", "true or false")]
    [InlineData("ChestConfig", "'Resource': [20, 10], // <", "lower number comes first")]
    [InlineData("ChestConfig", "'Rare': {\n'2': 10,\n'1': 10, // <\n},", "no count above")]
    [InlineData("ChestConfig", "'Extends': '{ Must }', // <", "invalid")]
    [InlineData("ChestConfig", "'Extends': { 'Must': {\n'CID': 'Unit:7', // <\n} },", "no Unit 7")]
    public void Is_told_with_its_line(string category, string fields, string message)
    {
        var text = $$"""
            {
              "Unit": { "100 archer": {} },
              "Effect": { "200 burn": {} },
              "{{category}}": {
                "300 record": {
            {{fields.Replace('\'', '"')}}
                },
              },
            }
            """;
        using var fixture = new RecordFixture(("units.json", text));
        // Exactly one mistake may come out. A second one that merely follows from the first would
        // fail the case too.
        var mistake = Assert.Single(fixture.Mistakes());
        var line = text.Split('\n').ToList().FindIndex(candidate => candidate.Contains("// <")) + 1;
        Assert.Equal(("records/units.json", line), (mistake.File, mistake.Line));
        Assert.Contains(message, mistake.Text);
    }

    /// <summary>
    /// A broken file or record must not end the build before the other files are read. The text
    /// file lies in the same folder and must give no mistake.
    /// </summary>
    [Fact]
    public void All_are_told_at_once()
    {
        using var fixture = new RecordFixture(
            ("a.json", """
                {
                  "Card": { "12 selector": {}, "0 none": {} },
                  "Cart": {},
                  "Skill": { "100 hit": {}, "100 twice": {} },
                }
                """),
            ("b.json", """
                {
                  "Buff": {
                    "100 slow": {},
                    "101 slow": {},
                  },
                }
                """),
            ("c.json", "{\n  \"Card\": {\n    oops\n"),
            ("records.txt", "no record"));
        // Sorted as text, so the order in which the builder tells them is left open.
        var mistakes = fixture.Mistakes().Select(mistake => $"{Path.GetFileName(mistake.File)}:{mistake.Line}").Order();
        Assert.Equal(["a.json:2", "a.json:2", "a.json:3", "a.json:4", "b.json:3", "b.json:4", "c.json:3"], mistakes);
    }

    [Fact]
    public void Endless_records_are_mistakes()
    {
        using var fixture = new RecordFixture(("a.json", """
            {
              "Unit": {
                "circle": { "like": "@circle" },
                "1 first": { "like": "@circle" },
              },
              "Card": {
                "nested": { "CallID": { "@Unit": { "HitSkill": { "like": "@hit" } } } },
              },
              "Skill": { "hit": { "Effect1ID": { "EffectCond1": { "@Skill": { "like": "@hit" } } } }, "9 strike": { "like": "@hit" } },
            }
            """));
        Assert.Equal([3, 9], fixture.Mistakes().Select(mistake => mistake.Line).Order());
    }
}
