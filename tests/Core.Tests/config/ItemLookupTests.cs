/*
 * Checks how items and cards trace the recipe that makes them, and how held things are found in
 * the backpacks. Each test reads static lookups through the client data that the ClientStore field
 * fills before the test and Dispose takes down after it. Sharing one xUnit collection keeps
 * classes that change this static state from running at the same time.
 */
namespace Core.Tests;

[Collection(ClientStore.Name)]
public sealed class ItemLookupTests : IDisposable
{
    private readonly ClientStore store = new(
        ("Item", 1, [("SynthesisTarget", "Item:3")]),
        ("Item", 2, [("SynthesisTarget", "Item:3")]),
        ("Item", 3, [("SynthesisTarget", "Card:9")]),
        ("Item", 4, [("SynthesisTarget", "Card:10")]),
        ("Card", 9, []),
        ("Limit", 1, [("Target", "Card:9")]));

    public void Dispose() => store.Dispose();

    [Fact]
    public void An_item_knows_what_it_is_made_of()
    {
        // Items 1 and 2 both name item 3 as their target, and the later one, 2, is reported.
        Assert.Equal(2, KSItemDataCenter.GetConfig(3)?.SynthesizeFromObject?.SerialNumber);
        var card = KSItemDataCenter.GetConfig(9)!;
        Assert.Equal((new("Card", 9), 3), (card.Object.ID, card.SynthesizeFromObject?.SerialNumber));
        // Item 4 points at card 10, but that card has no record, so the pointer alone makes no
        // configuration.
        Assert.Null(KSItemDataCenter.GetConfig(10));
    }

    [Fact]
    public void The_first_record_of_an_item_counts()
    {
        CoreID[] held = [new("ItemEntity", 77), new("ItemEntity", -5), new("ItemEntity", -6)];
        ClientStore.SignIn(("ItemBackpack", held), ("CardBackpack", new[] { new CoreID("CardEntity", -7) }));
        // Entity 77 is left out, so only -5 and -6 become item 3; the lookup must pass over 77 and
        // then stop at -5.
        foreach (var id in held[1..])
            AutoGen.ItemEntity.Resolve(id.ID)!.Template = 3;
        Assert.Equal(-5, KSItemDataCenter.GetHoldItem(3)?.SerialNumber);
        Assert.Null(KSItemDataCenter.GetHoldItem(1));
        Assert.True(KSLimitDataCenter.InBackpack(new("CardEntity", -7)));
        // The number -7 is held as a card entity, so the kind of the ID has to match as well.
        Assert.False(KSLimitDataCenter.InBackpack(new("ItemEntity", -7)));
    }

    [Fact]
    public void Only_the_very_record_is_limited() =>
        Assert.Equal((true, false), (KSLimitDataCenter.IsLimit(new("Card", 9)), KSLimitDataCenter.IsLimit(new("Item", 9))));
}
