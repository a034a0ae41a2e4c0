namespace Quorvex.Game;

/// <summary>
/// What the player has changed of his decks and the server has not confirmed yet. Any answer may bring the older decks back, so it is
/// kept apart from the records until then, from one visit of the lobby to the next.
/// </summary>
internal static class UnsavedDecks
{
    private readonly record struct Change(QXNetPlayerDeck Message, CoreID[] Cards);

    private static readonly SortedDictionary<int, Change> decks = [];
    private static int? choice;
    private static CoreID owner;

    /// <summary>All that is to be sent; none when everything is saved.</summary>
    public static QXNetUpdateDeck? Next => QXClient.Account is not { } account || account.ID != owner || (choice is null && decks.Count == 0) ? null : new()
    {
        DeckIndex = choice ?? account.Deck,
        DeckList = [.. decks.Values.Select(change => change.Message)],
    };

    /// <param name="index">Its number in the account.</param>
    /// <param name="deck">Holds the new cards.</param>
    public static void Keep(int index, AutoGen.CardDeck deck)
    {
        TakeOver();
        var cards = deck.CardList ?? [];
        decks[index] = new(new()
        {
            DeckIndex = index,
            Race = deck.Race,
            CardList = Array.ConvertAll(cards, card => AutoGen.CardEntity.Resolve(card.ID)?.Template ?? 0),
        }, cards);
    }

    /// <summary>The deck that the player takes into battle.</summary>
    public static void Choose(int index)
    {
        TakeOver();
        choice = index;
    }

    /// <summary>The server has these. What has changed since is still to be sent.</summary>
    public static void Confirm(in QXNetUpdateDeck sent)
    {
        foreach (var deck in sent.DeckList)
            if (decks.TryGetValue(deck.DeckIndex, out var change) && change.Message.CardList == deck.CardList)
                decks.Remove(deck.DeckIndex);
        if (choice == sent.DeckIndex)
            choice = null;
    }

    /// <summary>Writes them into the records again.</summary>
    public static void Restore()
    {
        if (QXClient.Account is not { } account || account.ID != owner)
            return;
        foreach (var (index, change) in decks)
            if (account.DeckList?.ElementAtOrDefault(index) is { } id && AutoGen.CardDeck.Resolve(id.ID) is { } deck)
                deck.CardList = change.Cards;
        account.Deck = choice ?? account.Deck;
    }

    /// <summary>Another account has nothing to do with what was changed before.</summary>
    private static void TakeOver()
    {
        var account = QXClient.Account?.ID ?? CoreID.Empty;
        if (owner == account)
            return;
        (owner, choice) = (account, null);
        decks.Clear();
    }
}
