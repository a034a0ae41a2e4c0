using System.Globalization;
using Quorvex;
using Quorvex.Battle;
using Quorvex.Content;

namespace Content.Tests;

/// <summary>The game's own content, as the build left it and with changes.</summary>
public sealed class GameContentTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("content").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Loads_in_the_store_and_in_a_battle()
    {
        var store = new CoreObjectProxyManager { LogError = error => Assert.Fail(error) };
        Assert.True(store.loadBinary(Read(ContentFolder.DataSheet)));
        Assert.Equal("OK", store.getCoreObject<AutoGen.String>(1500100106)!.en_us);
        Assert.Equal([1, 2, 3], store.getStaticCoreObjects<AutoGen.Race>().Select(race => race.Type));

        var config = store.getDefaultCoreObject<AutoGen.GameConfig>()!;
        var battle = BattleContent.Build(store, config, Read("battle/units.json"), Read("battle/stage.json"), new FailingLog());
        Assert.Equal((18, 30), (battle.Stage.Width, battle.Stage.Height));
        Assert.Equal(battle.ABVersion, config.ABVersion);

        static byte[] Read(string file) => File.ReadAllBytes(ContentFolder.PathOf(file));
    }

    [Fact]
    public void Has_computers_that_speak_once_to_whatever_happens()
    {
        var content = BattleContent.Load(ContentFolder.Path, new FailingLog());
        foreach (var level in content.Arenas.Select(NpcSettings.Of))
        {
            var occasions = content.Computer.Strategies.Values
                .Where(rule => rule.AILevel >= level.MinAILevel && rule.AILevel <= level.MaxAILevel && rule.Usages[0].Type == (int)QXStrategyUsage.Type.EMOTETION)
                .Select(rule => rule.Record.Condition1ID).ToList();
            Assert.NotEmpty(occasions);
            Assert.Distinct(occasions);
        }
    }

    [Fact]
    public void Is_not_written_while_a_battle_would_refuse_it()
    {
        Copy("records.schema", "records/texts", "records/upgrades.json", "battle/units.json", "battle/stage.json");
        var built = Path.Combine(folder, "built");
        File.WriteAllText(Path.Combine(folder, "records", "archer.json"), """
            {
              "Unit": {
                "100 archer": { "MinHP": 5 },
                "101 guard": {}, // without a template
              },
              "Skill": { "200 volley": { "ScopeType": "AREA",
                "ScopeCond4": 9 } },
              // The catalogue names these.
              "ChestConfig": { "520009000": {} }, "LoginRewardItem": { "540100001": {}, "540200001": {} },
            }
            """);
        WriteUnits("""{ "kind": "troop", "radius": 0.4 }""");
        Assert.Equal([("records/archer.json", 4), ("records/archer.json", 7)], ContentBuild.Run(folder, built).Select(mistake => (mistake.File, mistake.Line)).Order());

        WriteUnits("""{ "kind": "trop", "radius": 0.4 }""");
        Assert.Contains(ContentBuild.Run(folder, built), mistake => (mistake.File, mistake.Line) == ("battle/units.json", 5));

        WriteUnits("""{ "kind": "troop", "radius": 0.4, "clops": {} }""");
        var mistake = Assert.Single(ContentBuild.Run(folder, built));
        Assert.Equal(("battle/units.json", 5), (mistake.File, mistake.Line));
        Assert.False(Directory.Exists(built));

        void WriteUnits(string archer) => File.WriteAllText(Path.Combine(folder, "battle", "units.json"), $$"""
            {
              "kinds": { "troop": { "POP": ["KeepIdle"], "DEATH": ["Death"] } },
              "units": {
                "@archer":
                  {{archer}},
              },
            }
            """);
    }

    /// <summary>The set is also where the simulation's rules meet: whatever none of them uses would go unplayed for months.</summary>
    [Fact]
    public void Uses_all_that_the_simulation_knows()
    {
        var store = new CoreObjectProxyManager();
        Assert.True(store.loadBinary(File.ReadAllBytes(ContentFolder.PathOf(ContentFolder.DataSheet))));
        AssertAll(store.getStaticCoreObjects<AutoGen.Effect>().Select(effect => effect.EffectType), 1..25, except: 18);
        AssertAll(store.getStaticCoreObjects<AutoGen.Skill>().Select(skill => skill.ScopeType), 0..13, except: 6);
        AssertAll(store.getStaticCoreObjects<AutoGen.Buff>().Select(buff => buff.BuffEffect), 2..18, except: [14, 15]);
        AssertAll(
            store.getStaticCoreObjects<AutoGen.Skill>().Where(skill => skill.SkillType == 2)
                .Select(skill => int.Parse(skill.TiggerCond1, CultureInfo.InvariantCulture)), 0..11, except: 3);

        static void AssertAll(IEnumerable<int> used, Range kinds, params int[] except) =>
            Assert.Empty(Enumerable.Range(kinds.Start.Value, kinds.End.Value - kinds.Start.Value).Except(except).Except(used));
    }

    [Theory]
    [InlineData("arenas.json", "[\"@storm-weaver\"]", "[]", "must stand in one arena")]
    [InlineData("arenas.json", "\"Trophy\": 300", "\"Trophy\": 100", "in the order of their trophies")]
    [InlineData("upgrades.json", "\"1304 ", "\"1305 ", "should be the upgrade from level 4")]
    [InlineData("upgrades.json", "\"1304 ", "\"1305 ", "leave this number free")]
    [InlineData("opponents.json", "\"MinAILevel\": 0, \"MaxAILevel\": 10", "\"MinAILevel\": 70, \"MaxAILevel\": 80", "would only stand there")]
    [InlineData("opponents.json", "\"@gnasher\"", "\"@lumen\"", "cannot be in a deck of this race")]
    [InlineData("cards/human.json", "\"CallID\": \"@squire\"", "\"CallID\": \"@Skill/ambush\"", "calls a Unit")]
    [InlineData("battle/patterns.json", "\"MaxLV\": 5", "\"MaxLV\": 6", "have 5 levels")]
    public void Has_rules_for_cards(string file, string right, string wrong, string message)
    {
        Copy("records.schema", "records", "battle");
        var path = Path.Combine(folder, "records", file);
        var text = File.ReadAllText(path);
        Assert.Contains(right, text);
        File.WriteAllText(path, text.Replace(right, wrong));
        Assert.Contains(ContentBuild.Run(folder, Path.Combine(folder, "built")), mistake => mistake.Text.Contains(message));
    }

    [Theory]
    [InlineData("name=\"@Skill/frost-bloom\"", "name=\"@Skill/big-sneeze\"", "nothing is seen of the Skill frost-bloom")]
    [InlineData("name=\"@Skill/frost-bloom\"", "name=\"@Skill/big-sneeze\"", "already an entry")]
    [InlineData("name=\"@Buff/rage\"", "name=\"@Buff/tuned\"", "nothing is seen of the Buff rage")]
    [InlineData("effect=\"frost\"", "effect=\"frosts\"", "there is no effect frosts; frost?")]
    public void Shows_whatever_happens_in_a_battle(string right, string wrong, string message)
    {
        Copy("records.schema", "records", "battle", "parts", "art/battle/particles", "art/battle/palette.xml");
        var path = Path.Combine(folder, "parts", "battle", "BattleEffects.xml");
        var text = File.ReadAllText(path);
        Assert.Contains(right, text);
        File.WriteAllText(path, text.Replace(right, wrong));
        var mistakes = new MistakeList();
        var records = RecordBuilder.Build(folder, mistakes)!;
        var effects = ParticleEffect.LoadAll(ArtFolder.Open(Path.Combine(folder, "art/battle")));
        var templates = new TemplateSources(folder, (place, text) => mistakes.Add(new Place(place.File, place.Line), text),
            new References(records, mistakes), [.. effects.Keys]);
        new EffectRules(records, BattleFiles.Build(folder, records, mistakes)!.Content, mistakes).Check(templates);
        Assert.Contains(mistakes, mistake => mistake.Text.Contains(message));
    }

    [Theory]
    [InlineData("arenas.json", "\"Arena\": 3,", "\"Arena\": 4,", "this should be arena 3")]
    [InlineData("arenas.json", "\"ResetTrophy\": 2800", "\"ResetTrophy\": -1", null)]
    [InlineData("chests/chests.json", "tin-4\": { \"like\": \"@tin\", \"Arena\": 4", "tin-4\": { \"like\": \"@tin\", \"Arena\": 5", "needs a chest of the type 2")]
    [InlineData("chests/chests.json", "\"Legendary\": 1", "\"Legendary\": 2", "card total not enough, id:ChestConfig:520007004")]
    [InlineData("chests/chests.json", "\"ExtraCardKindProb\": { \"2\": 1, \"3\": 1 }", "\"ExtraCardKindProb\": 5", "card kind over than client settings(7)")]
    [InlineData("chests/chests.json", "{ \"N\": 3, \"R\": 1 }", "{ \"E\": 1 }", "not enough epic for extra card")]
    [InlineData("chests/chests.json", "\"M\": [1, 1] }", "\"M\": 1 }", "but format error")]
    [InlineData("chests/chests.json", "\"ZodiacActivity\": { \"N\": 2 }", "\"Must\": { \"CID\": \"Card:@moss-golem\", \"N\": 9 }", "must N number over than rare number")]
    [InlineData("chests/chests.json", "\"ZodiacActivity\": { \"N\": 2 }", "\"Chip\": { \"CID\": \"Item:@peg\", \"N\": 1 }", "item synthesis target error")]
    [InlineData("chests/cycle.json", "\"530000007\"", "\"530000099\"", "the cycle goes on with the number 530000007")]
    [InlineData("chests/wheel.json", "\"Resource\": 250", "\"Resource\": [250, 300]", "as one number above 0")]
    [InlineData("chests/wheel.json", "\"Probability3\": 1500", "\"Probability3\": 1501", "add up to 10001")]
    [InlineData("shop/shop.json", "\"Arena\": 4, \"ShopItemID\"", "\"Arena\": 3, \"ShopItemID\"", "ChestConfig 520007003 should be the chest for arena 3")]
    [InlineData("shop/shop.json", "\"TimesIndex\": 2", "\"TimesIndex\": 1", "is counted at 1 already")]
    [InlineData("shop/shop.json", "\"Stone\": 80 }", "\"Stones\": 80 }", "the shop cannot read \"Stones\"")]
    [InlineData("shop/subscription.json", "\"Value2\": 7200", "\"Value2\": \"2 h\"", "whole number")]
    [InlineData("calendars.json", "\"540200031 ", "\"540200032 ", "is missing for day 31")]
    [InlineData("seasons.json", "\"EndDate\": \"2027-04-01", "\"EndDate\": \"2026-04-01", "an EndDate after it")]
    [InlineData("items.json", "\"SynthesisTarget\": \"Item:@patch\"", "\"SynthesisTarget\": \"Item:@cog\"", "is made of")]
    [InlineData("items.json", "items/peg", "items/pig", "no drawing art/ui/items/pig.svg")]
    [InlineData("cards/neutral.json", "garden.spring", "gardens.spring", "no drawing art/ui/backdrops/gardens.svg")]
    [InlineData("cards/neutral.json", "garden.spring", "garden.sprint", "no tone \"sprint\"; spring?")]
    [InlineData("chests/wheel.json", "\"Icon3\": \"Diamond\"", "\"Icon3\": \"Dimond\"", "no sprite \"Dimond\"; Diamond?")]
    [InlineData("tasks.json", "\"Condition\": \"win:DEVIL\"", "\"Condition\": \"won:DEVIL\"", "nothing counts \"won:DEVIL\"")]
    [InlineData("tasks.json", "\"Icon\": \"crown\"", "\"Icon\": \"crowns\"", "no drawing art/ui/icons/crowns.svg")]
    [InlineData("news.json", "\"en_us\": \"Stars\"", "\"en_us\": \"Star\"", "no template \"Star\"")]
    [InlineData("words.json", "\"bastard\"", "\"Bastard\"", "only words in lower case")]
    public void Has_rules_for_the_economy(string file, string right, string wrong, string? message)
    {
        Copy("records.schema", "records", "resource/sprites", "art/ui/items", "art/ui/icons", "art/ui/backdrops", "art/ui/theme.json", "news/bundle", "shop/bundle", "parts");
        var path = Path.Combine(folder, "records", file);
        var text = File.ReadAllText(path);
        Assert.Contains(right, text);
        File.WriteAllText(path, text.Replace(right, wrong));
        var mistakes = new MistakeList();
        var records = RecordBuilder.Build(folder, mistakes)!;
        var templates = new TemplateSources(folder, (_, text) => Assert.Fail(text), new References(records, mistakes));
        EconomyRules.Check(records, BundleSources.Read(folder, templates), mistakes);
        if (message is null) Assert.Empty(mistakes);
        else Assert.Contains(mistakes, mistake => mistake.Text.Contains(message));
    }

    /// <summary>Every field of every category gets a value that it may not expect: that is a mistake or fine, never a crash.</summary>
    [Theory]
    [InlineData("true")]
    [InlineData("-1")]
    [InlineData("1e99")]
    [InlineData("\"\"")]
    [InlineData("\" \"")]
    [InlineData("\"@\"")]
    [InlineData("\"@Card/\"")]
    [InlineData("\"Card:@\"")]
    [InlineData("\"Card:\"")]
    [InlineData("\"{\"")]
    [InlineData("[]")]
    [InlineData("[[], {}]")]
    [InlineData("{}")]
    [InlineData("{ \"@\": {} }")]
    [InlineData("{ \"@Buff \": 5 }")]
    [InlineData("{ \"like\": 5 }")]
    public void Takes_any_value_without_a_crash(string value)
    {
        Copy("records.schema");
        var catalogue = SchemaFile.Parse(File.ReadAllText(Path.Combine(folder, "records.schema")));
        var categories = catalogue.Records.Select((record, i) =>
            $"\"{record.Name}\": {{ \"{i + 1000} one\": {{ {string.Join(", ", record.Fields.Select(field => $"\"{field.Name}\": {value}"))} }} }}");
        Directory.CreateDirectory(Path.Combine(folder, "records"));
        File.WriteAllText(Path.Combine(folder, "records", "all.json"), $"{{ {string.Join(",\n", categories)} }}");
        var mistakes = new MistakeList();
        EconomyRules.Check(RecordBuilder.Build(folder, mistakes)!, [], mistakes);
        Assert.NotEmpty(mistakes);
    }

    private void Copy(params string[] names)
    {
        var source = Path.GetFullPath(Path.Combine(ContentFolder.Path, "../../content"));
        foreach (var file in names.SelectMany(name => File.Exists(Path.Combine(source, name))
            ? [Path.Combine(source, name)]
            : Directory.GetFiles(Path.Combine(source, name), "*", SearchOption.AllDirectories)))
        {
            var target = Path.Combine(folder, Path.GetRelativePath(source, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
    }

    private sealed class FailingLog : IBattleLog
    {
        public void Write(string line) => Assert.Fail(line);
    }
}
