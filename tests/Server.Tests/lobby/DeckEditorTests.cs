using System.Numerics;
using AutoGen;
using static Server.Tests.Wire;

namespace Server.Tests;

/// <summary>Cards change their places in any order, as clumsy players and busy servers have it.</summary>
public sealed class DeckEditorTests(RunningServer server)
{
    private const int Rounds = 10_000;

    private readonly Random random = new(14);

    [Fact]
    public void Each_card_stands_in_its_own_slot_and_the_server_has_the_decks_that_are_shown()
    {
        using var gamer = new Gamer(server);
        gamer.FindCard();
        UILobby.Instance!.GotoPage(UICardPage.Instance!);
        var engine = gamer.Client.Engine;
        var (page, deck) = (UICardPage.Instance!, UICardDeck.Instance!);
        Action[] deeds =
        [
            () => deck.UseCard(Any(page.Cards)),
            () => deck.UseCard(Any(page.Cards)),
            () => deck.PutCard(Any(page.Node.GetAllBelow<UIDeckSlot>())),
            () => deck.PutCard(Any(page.Node.GetAllBelow<UIDeckSlot>())),
            deck.DiscardUse,
            deck.OnClick_Sort,
            () => deck.selectedRace = random.Next(3),
            () => deck.selectedDeckOfRace = random.Next(2),
            () => deck.Reset(initial: false),
            page.OnPageLeave,
            () => Canvas.Resize(random.Next(2) * 1200 + 720, 1280),
            () => engine.Step(),
        ];
        for (var round = 0; round < Rounds; round++)
        {
            Any(deeds)();
            var slots = page.Node.GetAllBelow<UICardSlot>(inactive: true).Where(slot => slot.pluggedCard is not null).ToList();
            Assert.Equal(page.Cards.Count, slots.Count);
            Assert.All(slots, slot => Assert.Same(slot, slot.pluggedCard!.origin));
        }
        deck.DiscardUse();
        gamer.Client.Until(() => page.Cards.All(IsAtHome));

        AssertSaved(gamer);
    }

    [Theory]
    [InlineData(Way.ToServer)]
    [InlineData(Way.ToClient)]
    public void A_deck_that_gets_lost_on_its_way_is_sent_again(Way way)
    {
        using var wire = new Wire(server.LobbyPort);
        using var gamer = new Gamer(server, wire.Port);
        gamer.FindCard();
        var (page, deck) = (UICardPage.Instance!, UICardDeck.Instance!);
        for (var place = 0; place < 3; place++)
        {
            // The next changes come while the first is still being mended.
            if (place == 0)
                wire.Break(Kind.Before, way);
            deck.UseCard(page.Cards.First(deck.CanUse));
            deck.PutCard(page.Node.GetAllBelow<UIDeckSlot>()[place]);
        }
        AssertSaved(gamer);
    }

    /// <summary>The answer has what the server knows.</summary>
    private static void AssertSaved(Gamer gamer)
    {
        var shown = Decks(gamer);
        gamer.Client.Until(() => !UILobby.Instance!.IsSavingDecks);
        gamer.Client.Succeed(QXClient.GetPlayerInfo());
        Assert.Equal(shown, Decks(gamer));
    }

    private static bool IsAtHome(UICard card) => !card.Node.IsActive ||
        Vector2.Distance(((UiNode)card.Node).WorldRect.Center, card.origin!.contentRect.WorldRect.Center) < 1;

    private static string Decks(Gamer gamer) => $"{gamer.Client.Account.Deck}: " + string.Join(
        ' ', gamer.Client.Account.DeckList!.Select(deck => string.Join(',', CardDeck.Resolve(deck.ID)!.CardList!.Select(card => card.ID))));

    private T Any<T>(IReadOnlyList<T> list) => list[random.Next(list.Count)];
}
