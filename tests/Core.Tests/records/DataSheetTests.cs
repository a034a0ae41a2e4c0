/*
 * Follows data sheets into a store: typed access and order, a second load over the first, a load
 * that fails, and unloading. Sheets are built as bytes by TestStore.Sheet and first loaded by
 * TestStore.Load, whose LogError fails the test; later sheets go to loadBinary on the same store.
 * A second load updates the known objects in place, so references held by callers stay good, while
 * a refused one leaves the old values. After unload the next load makes new objects.
 */
using AutoGen;

namespace Core.Tests;

public class DataSheetTests
{
    [Fact]
    public void Records_come_back_from_a_sheet_typed_and_in_order()
    {
        var store = TestStore.Load(TestStore.Sheet(
            ("Card", 7, [("Rarity", 3), ("Name", new CoreID[] { new("String", 70), new("Item", 4) })]),
            ("Card", 2, [("Rarity", 1)]),
            ("ArenaConfig", 1, [])));

        // The order is that of the sheet, not of the numbers.
        Assert.Equal([7, 2], store.getStaticCoreObjects<Card>().Select(card => card.SerialNumber));
        var card = store.getCoreObject<Card>(7)!;
        Assert.Equal(3, card.Rarity);
        Assert.Equal([new("String", 70), new("Item", 4)], card.Name!);
        // The sheet gives this record no ResetTrophy, so -1 comes from the catalogue's default.
        Assert.Equal(-1, store.getCoreObject<ArenaConfig>(1)!.ResetTrophy);
        Assert.Null(store.getCoreObject<Card>(3));
        // Card 7 exists, but asking for it as a Unit gives null rather than a failed cast.
        Assert.Null(store.getCoreObject<Unit>(new CoreID("Card", 7)));
    }

    [Fact]
    public void A_second_sheet_gives_the_same_objects_new_values()
    {
        var store = TestStore.Load(TestStore.Sheet(("Card", 1, [("Rarity", 1)]), ("Card", 2, [("Rarity", 2)]), ("Card", 3, [])));
        // Everything is fetched before the second load so that the same references can be compared
        // afterwards. Account -5 stands in neither sheet, and must survive the load too.
        var (first, second, dropped) = (store.getCoreObject<Card>(1)!, store.getCoreObject<Card>(2)!, store.getCoreObject<Card>(3)!);
        var (schema, defaults, own) = (store.getSchema("Card"), store.getDefaultCoreObject<Card>(), store.getCoreObject<Account>(-5));

        Assert.True(store.loadBinary(TestStore.Sheet(("Card", 4, []), ("Card", 2, [("Rarity", 22)]), ("Card", 1, []))));

        Assert.Equal([4, 2, 1], store.getStaticCoreObjects<Card>().Select(card => card.SerialNumber));
        // Card 1 had Rarity 1 and gets no value in the second sheet, so it falls back to 0 instead
        // of keeping the old number.
        Assert.Equal((0, 22), (first.Rarity, second.Rarity));
        Assert.Same(second, store.getCoreObject<Card>(2));
        // Card 3 has left the list of static records, yet asking for it by number still gives the
        // object made by the first sheet.
        Assert.Same(dropped, store.getCoreObject<Card>(3));
        Assert.Same(schema, store.getSchema("Card"));
        Assert.Same(defaults, store.getDefaultCoreObject<Card>());
        Assert.Same(own, store.getCoreObject<Account>(-5));
    }

    [Fact]
    public void A_second_sheet_may_add_fields_and_change_defaults_but_not_drop_fields()
    {
        var old = Schema("Arena int");
        var store = TestStore.Load(TestStore.Sheet(old, ("Town", 1, [("Arena", 1)])));
        var town = store.getCoreObject("Town", 1)!;

        Assert.True(store.loadBinary(TestStore.Sheet(Schema("Arena int = 4", "Gold int = 5"), ("Town", 1, [("Gold", 6)]))));
        // The record sets only Gold, so Arena drops its old 1 and reads the new default 4, while
        // Gold reads 6 from the record and not the default 5.
        Assert.Equal((4, 6), (town.getAttribute("Arena").ToInt32(), town.getAttribute("Gold").ToInt32()));
        Assert.Equal(5, store.getDefaultCoreObject("Town")!.getAttribute("Gold").ToInt32());

        store.LogError = _ => { };
        // This schema lacks Gold, which the store already knows, so the sheet is refused and Arena
        // stays 4 instead of becoming 7.
        Assert.False(store.loadBinary(TestStore.Sheet(old, ("Town", 1, [("Arena", 7)]))));
        Assert.True(store.loaded);
        Assert.Equal(4, town.getAttribute("Arena").ToInt32());
    }

    [Fact]
    public void A_second_sheet_that_breaks_off_changes_nothing()
    {
        var store = TestStore.Load(TestStore.Sheet(("Card", 1, [("Rarity", 1)]), ("Unit", 1, [])));
        store.LogError = _ => { };
        var sheet = TestStore.Sheet(("Card", 1, [("Rarity", 9)]), ("Card", 2, []), ("Unit", 1, []));
        // Only the last byte is missing, so almost the whole sheet can be read before the fault
        // shows. Neither the new Rarity 9 nor the new Card 2 may be left behind by that.
        Assert.False(store.loadBinary(sheet.AsSpan(0, sheet.Length - 1)));
        Assert.True(store.loaded);
        Assert.Equal(1, store.getCoreObject<Card>(1)!.Rarity);
        Assert.Single(store.getStaticCoreObjects<Card>());
        Assert.Null(store.getCoreObject<Card>(2));
    }

    [Fact]
    public void Unloading_forgets_everything()
    {
        var sheet = TestStore.Sheet(("Effect", 1, []));
        var store = TestStore.Load(sheet);
        var effect = store.getCoreObject<Effect>(1)!;
        store.unload();
        Assert.False(store.loaded);
        // A negative number otherwise yields an object without a sheet, as Account -5 does above;
        // an unloaded store yields none.
        Assert.Null(store.getCoreObject<Effect>(-1));
        Assert.Null(store.getSchema("Effect"));
        // An object held from before the unload can still be read.
        Assert.Equal(1, effect.TowerDamageMultiplier);
        Assert.True(store.loadBinary(sheet));
        Assert.NotSame(effect, store.getCoreObject<Effect>(1));
    }

    private static SchemaFile Schema(params string[] fields) =>
        SchemaFile.Parse("record Town\n" + string.Concat(fields.Select(field => $"  {field}\n")));
}
