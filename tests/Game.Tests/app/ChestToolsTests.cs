/*
 * Checks what KSGameTools says about a chest, using a tiny catalogue built in memory. The test
 * fills a separate store, writes it to bytes and loads them into the shared
 * CoreObjectProxyManager.Instance, since the tools are given only the chest's id. The constructor
 * and Dispose unload that instance around each case.
 */
using Quorvex;
using Quorvex.Game;

namespace Game.Tests.app;

public sealed class ChestToolsTests : IDisposable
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
    public ChestToolsTests() => CoreObjectProxyManager.Instance.unload();

    public void Dispose() => CoreObjectProxyManager.Instance.unload();

    /// <summary>
    /// The expected lines follow the smallest key of a spread: keys 1 and 2 promise 1 rare, while
    /// keys 0 and 2 promise nothing and leave the sentence out. A bare number such as 2 stands for
    /// itself.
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
        var sheet = new ByteWriter();
        store.writeBinary(sheet);
        Assert.True(CoreObjectProxyManager.Instance.loadBinary(sheet.Written));

        Assert.Equal(line, KSGameTools.ContainsAtLeast(7));
        Assert.Equal(hasPieces, KSGameTools.IsZodiacChip(7));
    }
}
