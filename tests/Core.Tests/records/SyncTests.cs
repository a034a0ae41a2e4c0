/*
 * Carries records and field changes from one store to another and checks what arrives. Both stores
 * start from the same sheet; Transfer packs a delta to bytes, unpacks it against the client and
 * applies it with sync, so the two sides share no objects. UpdateList holds whole records and
 * SyncList changes to single fields, and the whole records are applied first. The last test sends
 * a view by ViewRecord, which does not pass through a delta.
 */
using AutoGen;

namespace Core.Tests;

public class SyncTests
{
    private static readonly byte[] Sheet = TestStore.Sheet(("Card", 1, [("Rarity", 1)]));
    private readonly CoreObjectProxyManager server = TestStore.Load(Sheet);
    private readonly CoreObjectProxyManager client = TestStore.Load(Sheet);

    [Fact]
    public void Whole_records_come_first_and_fields_refine_them()
    {
        // The sheet holds only Card 1; asking for an account with a negative number makes it.
        var account = server.getCoreObject<Account>(-1001)!;
        (account.PlayerName, account.Diamond, account.Status, account.baseID) = ("Ada", 5, EAccountStatus.Busy, 3);
        var delta = new MultiCoreObjectProxySync();
        // Added before the whole record on purpose: the change must still be applied after it, so
        // Diamond ends as 6 and not 5.
        delta.SyncList.Add(new(account.ID, [new("Diamond", 6), new("Unheard", "of")]));
        delta.UpdateList.Add(account.ID, account);

        var received = Transfer(delta);

        // The identity is reported once for each list it came in.
        Assert.Equal([account.ID, account.ID], received.updateCoreIDs);
        var copy = client.getCoreObject<Account>(-1001)!;
        Assert.Equal(("Ada", 6, EAccountStatus.Busy, 3), (copy.PlayerName, copy.Diamond, copy.Status, copy.baseID));
        // A field that the catalogue does not know is kept and can be read by name.
        Assert.Equal("of", copy.getAttribute("Unheard").ToString());
        Assert.Equal(5, account.Diamond);
    }

    [Fact]
    public void A_whole_record_replaces_the_fields_of_the_known_object()
    {
        var card = client.getCoreObject<Card>(1)!;
        var told = 0;
        card.OnFieldChanged += _ => told++;
        // Rarity is left unset, so the client's 1 must go back to 0 rather than survive. Two
        // fields change, but the listener is told once.
        var sparse = new Card { ID = card.ID, Store = server, Cost = 8 };
        var delta = new MultiCoreObjectProxySync();
        delta.UpdateList.Add(sparse.ID, sparse);

        Transfer(delta);

        Assert.Equal((0, 8, 1), (card.Rarity, card.Cost, told));
        Assert.Same(card, client.getCoreObject<Card>(1));
        Assert.Same(card, Assert.Single(client.getStaticCoreObjects<Card>()));
    }

    [Fact]
    public void Changes_to_unknown_records_make_dynamic_ones_only()
    {
        // Card 99 has a positive number and is not made, and the unknown category Nothing is
        // passed over without an exception. Account -2 is made, with defaults such as -1 in the
        // fields that were not sent.
        var delta = new MultiCoreObjectProxySync();
        delta.SyncList.Add(new(new("Card", 99), [new("Rarity", 6)]));
        delta.SyncList.Add(new(new("Nothing", -1), [new("Rarity", 6)]));
        delta.SyncList.Add(new(new("Account", -2), [new("Gold", 6)]));

        Transfer(delta);

        Assert.Null(client.getCoreObject<Card>(99));
        var made = client.getCoreObject<Account>(-2)!;
        Assert.Equal((6, -1), (made.Gold, made.LeagueSubGroup));
    }

    [Fact]
    public void Lists_get_their_category_in_whole_records_but_not_in_changes()
    {
        var deck = server.getCoreObject<CardDeck>(-7)!;
        deck.CardList = [new("", 4), new("Card", 5)];
        var delta = new MultiCoreObjectProxySync();
        delta.UpdateList.Add(deck.ID, deck);
        delta.SyncList.Add(new(new("CardDeck", -8), [new("CardList", deck.CardList)]));

        Transfer(delta);

        // In a whole record the empty category is filled in as CardEntity, while a category that
        // was given stays. The same list sent as a field change arrives untouched.
        Assert.Equal([new("CardEntity", 4), new("Card", 5)], client.getCoreObject<CardDeck>(-7)!.CardList!);
        Assert.Equal([new("", 4), new("Card", 5)], client.getCoreObject<CardDeck>(-8)!.CardList!);
    }

    [Fact]
    public void Views_carry_what_was_sent_and_no_defaults()
    {
        var writer = new ByteWriter();
        ViewRecord.Write(writer, new Effect { EffectCond2 = "3", EffectCond1 = "0", TowerDamageMultiplier = 0.1 }, server);
        var reader = new ByteReader(writer.Written);
        var view = ViewRecord.Read<Effect>(ref reader, client)!;

        Assert.Equal(0, reader.Remaining);
        // EffectCond1 was set to "0" and arrives as such; EffectCond3 was never set and reads as
        // empty text.
        Assert.Equal(("0", "3", "", "0.1"),
            (view.EffectCond1, view.EffectCond2, view.EffectCond3, view.getAttribute("TowerDamageMultiplier").ToString()));
        Assert.Equal(CoreID.Empty, view.ID);
    }

    /// <summary>
    /// Unpacking changes nothing a test relies on until sync has run. Checking that no bytes remain
    /// shows that reader and writer agree on the length.
    /// </summary>
    private MultiCoreObjectProxySync Transfer(MultiCoreObjectProxySync delta)
    {
        var writer = new ByteWriter();
        MultiCoreObjectProxySync.Pack(writer, delta);
        var reader = new ByteReader(writer.Written);
        var received = MultiCoreObjectProxySync.Unpack(ref reader, client);
        Assert.Equal(0, reader.Remaining);
        received.sync(client);
        return received;
    }
}
