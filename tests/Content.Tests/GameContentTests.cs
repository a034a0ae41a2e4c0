using Quorvex;
using Quorvex.Battle;
using Quorvex.Content;

namespace Content.Tests;

/// <summary>The game's own content, as the build left it and with changes.</summary>
public sealed class GameContentTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("content").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void LoadsInTheStoreAndInABattle()
    {
        var store = new CoreObjectProxyManager { LogError = error => Assert.Fail(error) };
        Assert.True(store.loadBinary(Read(ContentFolder.DataSheet)));
        Assert.Equal("OK", store.getCoreObject<AutoGen.String>(1500100106)!.en_us);
        Assert.Equal([1, 2, 3], store.getStaticCoreObjects<AutoGen.Race>().Select(race => race.Type));

        var config = store.getDefaultCoreObject<AutoGen.GameConfig>()!;
        var battle = BattleContent.Build(store, config, Read("battle/units.json"), Read("battle/stage.json"), new FailingLog());
        Assert.Equal((18, 30), (battle.Stage.Width, battle.Stage.Height));

        static byte[] Read(string file) => File.ReadAllBytes(ContentFolder.PathOf(file));
    }

    [Fact]
    public void IsNotWrittenWhileABattleWouldRefuseIt()
    {
        Copy("records.schema", "records", "battle");
        var built = Path.Combine(_folder, "built");
        File.WriteAllText(Path.Combine(_folder, "records", "archer.json"), """
            {
              "Unit": {
                "100 archer": { "MinHP": 5 },
                "101 guard": {}, // without a template
              },
            }
            """);
        WriteUnits("""{ "kind": "troop", "radius": 0.4 }""");
        var mistake = Assert.Single(ContentBuild.Run(_folder, built));
        Assert.Equal(("records/archer.json", 4), (mistake.File, mistake.Line));

        WriteUnits("""{ "kind": "troop", "radius": 0.4, "clops": {} }""");
        mistake = Assert.Single(ContentBuild.Run(_folder, built));
        Assert.Equal(("battle/units.json", 5), (mistake.File, mistake.Line));
        Assert.False(Directory.Exists(built));

        void WriteUnits(string archer) => File.WriteAllText(Path.Combine(_folder, "battle", "units.json"), $$"""
            {
              "kinds": { "troop": { "POP": ["Pop"] } },
              "units": {
                "@archer":
                  {{archer}},
              },
            }
            """);
    }

    private void Copy(params string[] names)
    {
        var source = Path.GetFullPath(Path.Combine(ContentFolder.Path, "../../content"));
        foreach (var file in names.SelectMany(name => File.Exists(Path.Combine(source, name))
            ? [Path.Combine(source, name)]
            : Directory.GetFiles(Path.Combine(source, name), "*", SearchOption.AllDirectories)))
        {
            var target = Path.Combine(_folder, Path.GetRelativePath(source, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
    }

    private sealed class FailingLog : IBattleLog
    {
        public void Write(string line) => Assert.Fail(line);
    }
}
