/*
 * Checks texts that KSGameTools composes from the loaded catalogue: the promises of a chest and
 * the wording of a duration. Each test fills its own store, and Load carries it as bytes into the
 * shared CoreObjectProxyManager.Instance. The constructor and Dispose unload that instance, so no
 * case sees the records of another.
 */
using System.Globalization;
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

public sealed class GameToolsTests : IDisposable
{
    private const string Catalogue = """
        record String
          en_us text
        record ChestConfig
          Rare text count
          Legendary text count
          MaterialKindProb text count
          Extends text json
        """;

    // Other tests may have left a whole sheet.
    public GameToolsTests() => CoreObjectProxyManager.Instance.unload();

    public void Dispose() => CoreObjectProxyManager.Instance.unload();

    /// <summary>
    /// In the second case the spread over 1 and 2 promises the lower number, 1 rare, and the spread
    /// over 0 and 2 promises nothing, so no material sentence appears. ZodiacRandom in Extends is
    /// what makes a chest count as one with pieces; Race does not.
    /// </summary>
    [Theory]
    [InlineData("", "2", "5", "", "2 legends. 5 things. ", false)]
    [InlineData("""{"1":3,"2":1}""", "", """{"0":1,"2":1}""", """{"Race":1}""", "1 rare. ", false)]
    [InlineData("", "", "", """{"ZodiacRandom":{"N":2}}""", "", true)]
    public void A_chest_tells_what_it_promises(string rare, string legendary, string materials, string extends, string line, bool hasPieces)
    {
        var store = new CoreObjectProxyManager(SchemaFile.Parse(Catalogue));
        store.addStaticObject(new("String", KSGlobalString.INCLUDE_RARE)).setAttribute("en_us", "{0} rare. ");
        store.addStaticObject(new("String", KSGlobalString.INCLUDE_LENGENDARY)).setAttribute("en_us", "{0} legends. ");
        store.addStaticObject(new("String", KSGlobalString.INCLUDE_MATERIAL)).setAttribute("en_us", "{0} things. ");
        var chest = store.addStaticObject(new("ChestConfig", 7));
        chest.setAttributes([new("Rare", rare), new("Legendary", legendary), new("MaterialKindProb", materials), new("Extends", extends)]);
        Load(store);

        Assert.Equal(line, KSGameTools.ContainsAtLeast(7));
        Assert.Equal(hasPieces, KSGameTools.IsZodiacChip(7));
    }

    /// <summary>
    /// A zero second part is dropped and not replaced by a smaller one: 2 days and 59 minutes give
    /// 2d. With single set, 1d 3h shrinks to 1d. A zero span still says 0s.
    /// </summary>
    [Theory]
    [InlineData("1.03:20:00", false, "1d 3h")]
    [InlineData("1.03:20:00", true, "1d")]
    [InlineData("2.00:59:00", false, "2d")]
    [InlineData("05:07:30", false, "5h 7m")]
    [InlineData("00:07:30", false, "7m 30s")]
    [InlineData("00:00:59", false, "59s")]
    [InlineData("00:00:00", false, "0s")]
    public void A_duration_is_told_by_its_two_largest_parts(string span, bool single, string told)
    {
        var store = new CoreObjectProxyManager(SchemaFile.Parse(Catalogue));
        // Short templates of the test's own keep the expected texts independent of the game's real
        // wording.
        foreach (var (id, text) in ((int, string)[])[(KSGlobalString.TIME_FORMAT6, "{0}d"), (KSGlobalString.TIME_FORMAT4, "{0}h"),
            (KSGlobalString.TIME_FORMAT5, "{0}m"), (KSGlobalString.TIME_FORMAT3, "{0}s")])
            store.addStaticObject(new("String", id)).setAttribute("en_us", text);
        Load(store);

        Assert.Equal(told, KSGameTools.TimeSpan2String(TimeSpan.Parse(span, CultureInfo.InvariantCulture), single));
    }

    /// <summary>
    /// Asserts the load itself, so a sheet that can't be read fails here and not later as a wrong
    /// text.
    /// </summary>
    private static void Load(CoreObjectProxyManager store)
    {
        var sheet = new ByteWriter();
        store.writeBinary(sheet);
        Assert.True(CoreObjectProxyManager.Instance.loadBinary(sheet.Written));
    }
}
