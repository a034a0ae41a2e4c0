using Quorvex;
using Quorvex.Content;

namespace Content.Tests;

/// <summary>A small content folder of its own, with a catalogue of a few records.</summary>
internal sealed class Fixture : IDisposable
{
    private const string Catalogue = """
        enum EResourcesType
          Resource 0
          Stone 1
        codes CARD_TYPE
          CORE 0
          ARMY 2
        record String
          en_us text
          de_dd text
        record Card
          Type int CARD_TYPE
          Cost int
          CallID int Unit|Skill
          Name ids String
          Prefabs text ids Unit
          OpenDate text date
          DeployTime real = 1
        record Unit
          HitSkill int Skill
          OtherSkill1 int Skill
        record Skill
          Effect1ID int Effect
          CD real
        record Effect
          EffectCond1 text = "0"
          LevelValue1 real
        record Buff
          BuffCond1 text
        record Resources
          Type EResourcesType
        record Limit
          Target text identity
        record ArenaConfig
          Donate text rarities = "0,0,0,0"
          Normal ids Card
        record Drop
          Drop1 text identities
          Number1 text numbers
        record ChestConfig
          NameID int String
          Normal flag
          Resource text amount
          Rare text count
          Extends text json
        record TrainingAI
          Name text id String
        """;

    private readonly string _folder = Directory.CreateTempSubdirectory("content").FullName;

    public Fixture(params (string File, string Text)[] records)
    {
        Write("records.schema", Catalogue);
        foreach (var (file, text) in records)
            Write("records/" + file, text);
    }

    public string SheetPath => Path.Combine(_folder, "built", ContentFolder.DataSheet);

    public MistakeList Build() => ContentBuild.Run(Path.Combine(_folder, "source"), Path.Combine(_folder, "built"));

    public CoreObjectProxyManager BuildAndLoad()
    {
        Assert.Empty(Build());
        var store = new CoreObjectProxyManager { LogError = error => Assert.Fail(error) };
        Assert.True(store.loadBinary(File.ReadAllBytes(SheetPath)));
        return store;
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private void Write(string file, string text)
    {
        var path = Path.Combine(_folder, "source", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}
