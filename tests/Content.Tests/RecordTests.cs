/*
 * Follows correct records from their JSON text through the builder and the binary sheet into a
 * store, and reads them back there. The tests cover the form of single values, records written
 * inside others or copied with "like", the list of units and projectiles a card can bring, and the
 * order of records. They expect numbers in place of the names written with "@", since the store is
 * asked by category and number.
 */
using Quorvex;

namespace Content.Tests;

public class RecordTests
{
    /// <summary>
    /// One record or more for each form of field, with the names, lists and objects a writer may
    /// use, against the plain text or number that comes out.
    /// </summary>
    [Fact]
    public void Values_reach_the_store_in_the_form_their_readers_expect()
    {
        using var fixture = new RecordFixture(("all.json", """
            {
              "String": { "50 HELLO": "Hello", "51": { "en_us": "Bye", "de_dd": "Tschüss" } },
              "Unit": { "100 archer": {}, "101 guard": {} },
              "Card": {
                "300 archers": { "Type": "ARMY", "CallID": "@archer", "Name": "@HELLO", "Prefabs": ["@archer", 101] },
              },
              "Limit": { "1": { "Target": "Card:@archers" } },
              "ArenaConfig": { "1": { "Donate": [4, 3, 2, 1], "Normal": ["@archers"] }, "2": {} },
              "Drop": { "1": { "Drop1": ["Card:300", "Unit:@guard"], "Number1": 7 } },
              "ChestConfig": {
                "1": {
                  "Normal": true, "Resource": [5, 9], "Rare": { "0": 3, "2": 1 },
                  "Extends": { "Must": { "CID": "Card:@archers", "N": 2 }, "Race": "@Unit/guard" }, // compact in the sheet
                },
              },
            }
            """));
        var store = fixture.Load();
        Assert.Equal("Tschüss", Value("String", 51, "de_dd"));
        Assert.Equal("2", Value("Card", 300, "Type"));
        Assert.Equal("100", Value("Card", 300, "CallID"));
        // The list holds a name and a number. Both end as numbers, joined by a single blank.
        Assert.Equal("100 101", Value("Card", 300, "Prefabs"));
        // The card leaves DeployTime out, so this is the catalogue's default. ArenaConfig 2 below
        // gets its "0,0,0,0" the same way.
        Assert.Equal("1", Value("Card", 300, "DeployTime"));
        // This field holds identities, not text, so it is compared as a list of CoreID.
        Assert.Equal([new CoreID("String", 50)], store.getCoreObject("Card", 300)!.getAttribute("Name").ToCoreIDs()!);
        Assert.Equal("Card:300", Value("Limit", 1, "Target"));
        Assert.Equal("4,3,2,1", Value("ArenaConfig", 1, "Donate"));
        Assert.Equal("0,0,0,0", Value("ArenaConfig", 2, "Donate"));
        Assert.Equal("Card:300 Unit:101", Value("Drop", 1, "Drop1"));
        Assert.Equal("7", Value("Drop", 1, "Number1"));
        Assert.Equal("5,9", Value("ChestConfig", 1, "Resource"));
        Assert.Equal("""{"0":3,"2":1}""", Value("ChestConfig", 1, "Rare"));
        Assert.Equal("""{"Must":{"CID":"Card:300","N":2},"Race":101}""", Value("ChestConfig", 1, "Extends"));

        string Value(string category, int id, string field) => store.getCoreObject(category, id)!.getAttribute(field).ToString();
    }

    /// <summary>
    /// Card 300 holds its unit, and that unit a skill like "hit" with one value changed. Card 301
    /// is like card 300 and changes only its cost.
    /// </summary>
    [Fact]
    public void A_card_is_one_block_with_its_records_inside()
    {
        using var fixture = new RecordFixture(("cards.json", """
            {
              "Skill": { "hit": { "CD": 2, "Effect1ID": { "LevelValue1": 10, "EffectCond1": "5" } } },
              "Card": {
                "300 archers": {
                  "Name": "Archers",
                  "CallID": { "@Unit": { "HitSkill": { "like": "@hit", "Effect1ID": { "LevelValue1": 70 } } } },
                },
                "301 guards": {
                  "like": "@archers",
                  "Cost": 4,
                },
              },
              "Effect": { "900": { "EffectCond1": { "@Buff": { "BuffCond1": "@Skill/archers.CallID.HitSkill" } } } },
              "TrainingAI": { "1": { "Name": "Old Grumble" } },
            }
            """));
        var store = fixture.Load();
        // Both cards must lead to the same values, since 301 takes over the nested records as
        // well.
        foreach (var card in new[] { Find("Card", 300), Find("Card", 301) })
        {
            Assert.Equal("Archers", Follow("String", card.getAttribute("Name").ToCoreIDs()![0].ID).getAttribute("en_us").ToString());
            var skill = Follow("Skill", Follow("Unit", Int(card, "CallID")).getAttribute("HitSkill").ToInt32());
            // Untouched by the card, so it comes from the pattern "hit".
            Assert.Equal(2, skill.getAttribute("CD").ToReal());
            var effect = Follow("Effect", Int(skill, "Effect1ID"));
            // Nested records are merged field by field: LevelValue1 is 70 from the card instead of
            // the pattern's 10, while EffectCond1 keeps the pattern's "5". Replacing the whole
            // effect would lose the "5".
            Assert.Equal((70, "5"), (Int(effect, "LevelValue1"), effect.getAttribute("EffectCond1").ToString()));
        }
        // Two units, so card 301 has a copy of its own and does not share that of card 300.
        Assert.Equal(2, store.getSchema("Unit")!.StaticObjects.Count);
        Assert.Equal(2, store.getSchema("Skill")!.StaticObjects.Count); // the pattern is none

        var buff = Follow("Buff", Int(Find("Effect", 900), "EffectCond1"));
        Assert.Equal(Int(Follow("Unit", Int(Find("Card", 300), "CallID")), "HitSkill"), Int(buff, "BuffCond1"));
        // Plain text in a field that refers to String makes a String record, and the field gets
        // its number.
        Assert.Equal("Old Grumble", Follow("String", Int(Find("TrainingAI", 1), "Name")).getAttribute("en_us").ToString());

        CoreObjectProxy Find(string category, int id) => store.getCoreObject(category, id)!;
        CoreObjectProxy Follow(string category, int id) => Assert.IsAssignableFrom<CoreObjectProxy>(Find(category, id));
        // Reads through double because some of these fields are real numbers; a fraction would be
        // cut off.
        static int Int(CoreObjectProxy record, string field) => (int)double.Parse(record.getAttribute(field).ToString());
    }

    /// <summary>
    /// None of the cards states Prefabs, so the builder has to work them out from CallID. Card 400
    /// leads from archer 100 to the arrow 300 and the skill "echo", from there through the buff
    /// "curse" to the summoned ghost 101. "echo" triggers itself and the ghost uses it again, so
    /// the walk must end at what it has already seen.
    /// </summary>
    [Fact]
    public void A_card_lists_everything_it_can_bring()
    {
        using var fixture = new RecordFixture(("cards.json", """
            {
              "Unit": {
                "100 archer": { "HitSkill": { "ProjectileID": "@arrow", "TriggeredSkill": "@echo" } },
                "101 ghost": { "HitSkill": "@echo" },
                "102 stranger": {},
              },
              "Skill": { "200 echo": { "TriggeredSkill": "@echo", "Effect1ID": { "EffectType": "BUFF", "EffectCond1": "@curse" } } },
              "Buff": { "250 curse": { "EndTriggeredSkill": { "Effect1ID": { "EffectType": "SUMMON", "EffectCond1": "@ghost" } } } },
              "Projectile": { "300 arrow": {}, "301 unused": {} },
              "Card": { "400": { "CallID": "@archer" }, "401": { "CallID": { "@Unit giant": {} } }, "402": { "CallID": "@giant" } },
            }
            """));
        var store = fixture.Load();
        // Stranger 102 and projectile 301 are reached by nothing and stay out. The giant is
        // written inside card 401 without a number and is expected as 403, which no record in the
        // text uses; card 402 finds it by name.
        Assert.Equal(["100 101 300", "403", "403"], new[] { 400, 401, 402 }.Select(card => store.getCoreObject("Card", card)!.getAttribute("Prefabs").ToString()));
    }

    /// <summary>
    /// Files follow each other by the character codes of their paths, so "B.json" comes before
    /// "a/late.json" and that before "b.json". Within a file the written order counts: 5 stays
    /// before 3.
    /// </summary>
    [Fact]
    public void Records_keep_the_order_of_their_files_and_every_build_gives_the_same_bytes()
    {
        (string, string)[] files =
        [
            ("b.json", """{ "Unit": { "5": {}, "3": {} } }"""),
            ("a/late.json", """{ "Unit": { "4": {}, "9": {} } }"""),
            ("B.json", """{ "Unit": { "8": {} } }"""),
        ];
        using var one = new RecordFixture(files);
        // Written in reverse, into another folder, so neither the order of creation nor the
        // folder's name may leave a trace in the bytes.
        using var other = new RecordFixture([.. files.Reverse()]);
        Assert.Equal([8, 4, 9, 5, 3], one.Load().getSchema("Unit")!.StaticObjects.Select(record => record.SerialNumber));
        Assert.Equal(one.Sheet(), other.Sheet());
    }
}
