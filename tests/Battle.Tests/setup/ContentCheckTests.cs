/*
 * Checks what the content loader says about faulty records and what it does with them. The tests
 * lay a few changed records or unit templates over the test content, build it with a Lines log,
 * and compare the lines and the lookups. There are two outcomes: what cannot be read is told and
 * missing afterwards, while what reads well but makes no sense is told and kept. The last test
 * compares fingerprints of changed content.
 */
namespace Battle.Tests;

public sealed class ContentCheckTests
{
    [Fact]
    public void The_content_of_whole_matches_is_sound()
    {
        var log = new Lines();
        TestContent.BuildMatch(log);
        // A single line would mean that the checks complain about content with which whole matches
        // are played, so a new check must stay silent here.
        Assert.Empty(log.Written);
    }

    /// <summary>What cannot be read as it stands counts as missing, whole.</summary>
    [Theory]
    [InlineData("Skill", """ "ScopeType": 4, "ScopeCond3": "wide" """, "Skill:90 needs a number in ScopeCond3, not \"wide\"")]
    [InlineData("Skill", """ "SkillType": 2, "TiggerCond1": "300" """, "Skill:90 needs a whole number from 0 to 255 in TiggerCond1")]
    [InlineData("Skill", """ "ExcludedCondID": "x" """, "Skill:90 needs a whole number in ExcludedCondID")]
    [InlineData("Effect", """ "EffectType": 2, "EffectCond1": "1", "EffectCond4": "1.5" """, "Effect:90 needs a whole number in EffectCond4")]
    [InlineData("Buff", """ "BuffEffect": 12, "BuffCond1": "-" """, "Buff:90 needs a whole number in BuffCond1")]
    [InlineData("Unit", """ "MinHP": 1 """, "Unit:90 has no template")]
    [InlineData("Projectile", """ "Speed": 1 """, "Projectile:90 has no template")]
    public void A_broken_record_counts_as_missing(string category, string fields, string complaint)
    {
        var log = new Lines();
        // With two dollar signs only double braces are filled in and single ones are plain JSON.
        // The record gets number 90 in its category.
        var content = TestContent.Build($$"""{ "{{category}}": { "90": { {{fields}} } } }""", log: log);
        // The complaint is only the start of the line, so the rest of its wording is free. The
        // last line is taken, as others may stand before it.
        Assert.StartsWith(complaint, log.Written[^1]);
        // The number is looked up in all five tables, so one test serves every category. A record
        // left in any of them would end the chain with something other than null.
        Assert.Null(content.Skill(90) ?? content.Effect(90) ?? content.Buff(90) ?? content.Unit(90) ?? (object?)content.Projectile(90));
    }

    /// <summary>
    /// The faults lie in the template and not in the record, so the complaint starts with the file
    /// and goes on with the path to the faulty place. A wrong state or logic deep inside makes the
    /// whole unit missing.
    /// </summary>
    [Theory]
    [InlineData(""" "kind": "trop" """, "$.units.2.kind there is no kind trop")]
    [InlineData(""" "size": [3] """, "$.units.2.size")]
    [InlineData(""" "clips": { "POPP": 1 } """, "$.units.2.clips there is no state POPP")]
    [InlineData(""" "states": { "CAST": ["Dance"] } """, "$.units.2.states.CAST there is no logic Dance")]
    [InlineData(""" "states": { "POP": [{ "Pop": { "m_NextState": "REST" } }] } """, "$.units.2 KSPopLogic leads to the state \"REST\"")]
    [InlineData(""" "states": { "POP": [{ "Pop": { "m_Next": "REST" } }] } """, "$.units.2.states.POP")]
    public void A_unit_with_a_broken_template_counts_as_missing(string template, string complaint)
    {
        var log = new Lines();
        var content = TestContent.Build(units: $$"""{ "units": { "2": { {{template}} } } }""", log: log);
        // The first line has to name the cause; lines after it are not looked at.
        Assert.StartsWith("battle/units.json " + complaint, log.Written[0]);
        Assert.Null(content.Unit(2));
        // Unit 3 comes from the same templates and must survive its neighbour's fault.
        Assert.NotNull(content.Unit(3));
    }

    /// <summary>These are told, and stay.</summary>
    [Theory]
    [InlineData("""{ "Unit": { "2": { "MaxRange": 0.5 } } }""", "Unit:2 never gets near enough")]
    [InlineData("""{ "Unit": { "2": { "Weight": 6 } } }""", "Unit:2 moves, so its Weight")]
    [InlineData("""{ "Unit": { "4": { "Weight": 5 } } }""", "Unit:4 would be shoved off")]
    [InlineData("""{ "Unit": { "2": { "HpMultiplier": 2 } }, "Card": { "9": { "CallID": 2, "MaxLV": 9 } } }""", "Unit:2 has 3280500 health at level 9")]
    [InlineData("""{ "Skill": { "20": { "TriggeredSkill": 20, "TriggeredProb": 10000 } } }""", "Skill:20 follows itself without end")]
    [InlineData("""{ "Skill": { "20": { "TriggeredSkill": 20, "TriggeredProb": 9999 } } }""", null)]
    [InlineData("""{ "Skill": { "20": { "ScopeType": 5 } } }""", "Skill:20 bounces")]
    [InlineData("""
        { "Skill": { "20": { "TriggeredSkill": 21 }, "21": { "Effect1ID": 31 } }, "Effect": { "31": { "EffectType": 14, "EffectCond3": "20" } } }
        """, "Skill:20 leads back to itself by way of 20, 21")]
    [InlineData("""{ "Buff": { "9": { "BuffEffect": 13 } } }""", "Buff:9 must not stand beside itself")]
    [InlineData("""{ "Effect": { "9": { "EffectType": 6, "EffectCond2": "6" } } }""", "Effect:9 would move buildings")]
    [InlineData("""{ "Effect": { "9": { "EffectType": 7, "EffectCond4": "6" } } }""", "Effect:9 has the unknown EffectCond4")]
    [InlineData("""{ "Skill": { "20": { "ScopeType": 4, "ScopeCond1": "all" } } }""", "Skill:20 has the unknown ScopeCond1 \"all\"; known are 0 LOCAL, 1")]
    [InlineData("""{ "Skill": { "20": { "SkillType": 2, "TiggerCond1": "11" } } }""", "Skill:20 has the unknown TiggerCond1")]
    [InlineData("""{ "Skill": { "20": { "SkillType": 2, "TiggerCond1": "4", "TiggerCond4": "4" } } }""", "Skill:20 has the unknown TiggerCond4")]
    [InlineData("""{ "Buff": { "9": { "BuffEffect": 5 } } }""", "Buff:9 has the unknown BuffCond1 \"\"; known are 0 FIXED, 1 GROWING")]
    [InlineData("""{ "Buff": { "9": { "BuffEffect": 3, "BuffCond1": "4" } } }""", "Buff:9 has the unknown BuffCond1")]
    [InlineData("""{ "Buff": { "9": { "BuffCancel2": "hits" } } }""", "Buff:9 has the unknown BuffCancel2")]
    [InlineData("""{ "Buff": { "9": { "BuffCancel4": "3", "Cancel4Cond2": "5" } } }""", "Buff:9 has the unknown Cancel4Cond2")]
    public void Values_that_nobody_can_mean_are_told(string records, string? complaint)
    {
        var log = new Lines();
        var content = TestContent.Build(records, log: log);
        // Null stands for a value at the edge that is still allowed: a skill that follows itself
        // with 10000 never ends, with 9999 it ends at some time. Otherwise there must be exactly
        // one line, so a fault may not be told twice or bring on others.
        if (complaint is null) Assert.Empty(log.Written);
        else Assert.StartsWith(complaint, Assert.Single(log.Written));
        // Unit 2 is the subject of some of these cases and has to be there in spite of the
        // complaint.
        Assert.NotNull(content.Unit(2));
    }

    [Fact]
    public void The_fingerprint_tells_what_rules_read_from_the_rest()
    {
        // The fingerprint of unchanged content is the measure. A death sound and ABVersion leave
        // it as it is, although both stand in the records.
        var plain = TestContent.Build().Fingerprint;
        Assert.Equal(plain, TestContent.Build("""{ "Unit": { "2": { "DeathAudio": "boom" } }, "GameConfig": { "1": { "ABVersion": 7 } } }""").Fingerprint);
        string[] changes = ["""{ "Unit": { "2": { "Speed": 1.6 } } }""", """{ "Skill": { "20": { "ScopeCond6": "1" } } }""", """{ "GameConfig": { "1": { "CrystalLimit": 11 } } }"""];
        // The last entry changes a unit template instead of a record, so templates count too. Five
        // different values are expected: a change must differ from the plain content and also from
        // the other changes.
        ulong[] all = [plain, .. changes.Select(change => TestContent.Build(change).Fingerprint), TestContent.Build(units: """{ "units": { "2": { "hit": 8 } } }""").Fingerprint];
        Assert.Equal(all.Length, all.Distinct().Count());
    }

    /// <summary>
    /// Keeps the lines in the order in which they were written, on which the tests that ask for the
    /// first or last line rely.
    /// </summary>
    private sealed class Lines : IBattleLog
    {
        public List<string> Written { get; } = [];
        public void Write(string line) => Written.Add(line);
    }
}
