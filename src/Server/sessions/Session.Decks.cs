namespace Quorvex.Server;

/// <summary>Decks and names. Neither answer has a code: what was refused, the next sync sets right.</summary>
public sealed partial class Session
{
    private void UpdateDeck(QXNetUpdateDeck update)
    {
        var decks = Me.Account.DeckList ?? [];
        foreach (var wanted in update.DeckList.Take(decks.Length))
        {
            var deck = Me.Decks.FirstOrDefault(deck => deck.ID == decks.ElementAtOrDefault(wanted.DeckIndex));
            if (deck is not null && CardsOf(wanted, deck) is { } cards)
            {
                deck.CardList = cards;
                Tasks.Count("deck");
            }
            else mirror.Forget();
        }
        if ((uint)update.DeckIndex < (uint)decks.Length) Me.Account.Deck = update.DeckIndex;
        else mirror.Forget();
        Down.NetUpdateDeckAck.Send(Net);
    }

    private void SetPlayerName(string name)
    {
        var clean = name.Trim();
        if (clean.Length <= KSGlobalDefine.MAX_NAME_LETTERS && PublicText.IsDecentName(clean)) Me.Account.PlayerName = clean;
        else mirror.Forget();
    }

    /// <summary>The player's own cards of a deck; none unless they are eight different ones that fit its race.</summary>
    private CoreID[]? CardsOf(QXNetPlayerDeck wanted, AutoGen.CardDeck deck)
    {
        var cards = Me.Cards.ToDictionary(card => card.Template);
        var chosen = wanted.CardList.Distinct().Select(cards.GetValueOrDefault).OfType<AutoGen.CardEntity>()
            .Where(card => NewAccount.Fits(card, (KSGlobalEnum.RACE_TYPE)deck.Race)).Select(card => card.ID).ToArray();
        return wanted.CardList.Length == KSGlobalDefine.MAX_DECK_CARDS && chosen.Length == KSGlobalDefine.MAX_DECK_CARDS ? chosen : null;
    }
}
