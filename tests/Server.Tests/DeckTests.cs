using AutoGen;

namespace Server.Tests;

public sealed class DeckTests(RunningServer server)
{
    [Fact]
    public void A_deck_takes_eight_own_cards_of_its_race_and_stays_as_it_was_otherwise()
    {
        using var client = Client.InLobby(server);
        int[] first = CardsOf(0), devil = CardsOf(2), turned = [.. first.Reverse()];
        Assert.NotEqual(first, devil);

        Commit(0, turned);
        Assert.Equal(turned, CardsOf(0));
        Commit(0, [.. first.Skip(1)]);
        Commit(0, [.. first.Skip(1), first[1]]);
        Commit(0, [.. first.Skip(1), 1]);
        Commit(0, devil);
        Commit(9, first);
        Assert.Equal(turned, CardsOf(0));


        int[] CardsOf(int deck) =>
            [.. CardDeck.Resolve(client.Account.DeckList![deck].ID)!.CardList!.Select(card => CardEntity.Resolve(card.ID)!.Template)];

        void Commit(int deck, int[] cards)
        {
            client.Succeed(QXClient.CommitDeck(new() { DeckIndex = 1, DeckList = [new() { DeckIndex = deck, CardList = cards }] }));
            client.Succeed(QXClient.GetPlayerUpdateInfo());
            Assert.Equal(1, client.Account.Deck);
        }
    }
}
