using AutoGen;

namespace Core.Tests.records;

public class DataSheetTests
{
    [Fact]
    public void Records_come_back_from_a_sheet_typed_and_in_order()
    {
        var store = TestStore.Load(TestStore.Sheet(
            ("Card", 7, [("Rarity", 3), ("Name", new CoreID[] { new("String", 70), new("Item", 4) })]),
            ("Card", 2, [("Rarity", 1)]),
            ("ArenaConfig", 1, [])));

        Assert.Equal([7, 2], store.getStaticCoreObjects<Card>().Select(card => card.SerialNumber));
        var card = store.getCoreObject<Card>(7)!;
        Assert.Equal(3, card.Rarity);
        Assert.Equal([new("String", 70), new("Item", 4)], card.Name!);
        Assert.Equal(-1, store.getCoreObject<ArenaConfig>(1)!.ResetTrophy);
        Assert.Null(store.getCoreObject<Card>(3));
    }
}
