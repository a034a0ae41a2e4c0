/*
 * Gives a test its own folder with a small catalogue and the record files it passes in, and runs
 * the record builder on it. Mistakes returns what the builder complains about, Sheet demands a
 * build without mistakes and returns its bytes, and Load puts those bytes into a new store.
 * Nothing is kept between calls, so each one builds again from the files on disk. Dispose deletes
 * the folder.
 */
using Quorvex;
using Quorvex.Content;

namespace Content.Tests;

/// <summary>Records of a test, with a catalogue of a few categories.</summary>
internal sealed class RecordFixture : IDisposable
{
    /// <summary>
    /// The tests lean on these names, numbers and defaults: ARMY has to reach the sheet as 2, and a
    /// card without DeployTime has to get the 1 that follows the equals sign.
    /// </summary>
    private const string Catalogue = """
        enum EResourcesType
          Resource 0
          Stone 1
        codes CARD_TYPE
          CORE 0
          ARMY 2
        codes EFFECT_TYPE
          DAMAGE 1
          BUFF 2
          SUMMON 7
        record String
          en_us text
          de_dd text
        record Card
          Type int CARD_TYPE
          Cost int
          CallID int Unit|Skill
          Name ids String
          Prefabs text ids Unit|Projectile
          OpenDate text date
          DeployTime real = 1
        record Unit
          HitSkill int Skill
          OtherSkill1 int Skill
        record Skill
          Effect1ID int Effect
          CD real
          ProjectileID int Projectile
          TriggeredSkill int Skill
        record Effect
          EffectType int EFFECT_TYPE
          EffectCond1 text = "0"
          EffectCond2 text = "0"
          LevelValue1 real
        record Buff
          BuffCond1 text
          EndTriggeredSkill int Skill
        record Projectile
          Speed real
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

    /// <summary>
    /// A folder of its own lets tests run side by side without seeing each other's files.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("records").FullName;

    public RecordFixture(params (string File, string Text)[] records)
    {
        File.WriteAllText(Path.Combine(folder, "records.schema"), Catalogue);
        foreach (var (file, text) in records)
        {
            var path = Path.Combine(folder, "records", file);
            // A name may hold a folder, as "a/late.json" does, so the directory is taken from the
            // whole path.
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, text);
        }
    }

    public MistakeList Mistakes()
    {
        var mistakes = new MistakeList();
        RecordBuilder.Build(folder, mistakes);
        return mistakes;
    }

    /// <summary>
    /// The list is checked before the result is touched, so a wrong record fails here with its
    /// mistakes shown rather than later on a null.
    /// </summary>
    public byte[] Sheet()
    {
        var mistakes = new MistakeList();
        var records = RecordBuilder.Build(folder, mistakes);
        Assert.Empty(mistakes);
        return records!.ToSheet();
    }

    /// <summary>
    /// A new store, apart from the shared instance. An error it logs while loading or during later
    /// lookups fails the test.
    /// </summary>
    public CoreObjectProxyManager Load()
    {
        var store = new CoreObjectProxyManager { LogError = error => Assert.Fail(error) };
        Assert.True(store.loadBinary(Sheet()));
        return store;
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
