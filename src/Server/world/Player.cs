namespace Quorvex.Server;

/// <summary>An account with everything that belongs to it.</summary>
public sealed class Player(int id)
{
    public int ID => id;

    /// <summary>All rows of the account, also those that no client ever sees.</summary>
    public Dictionary<CoreID, CoreObjectProxy> Records { get; } = [];

    public AutoGen.Account Account => (AutoGen.Account)Records[new(AutoGen.Account.Category, id)];

    /// <summary>The connections that this player has logged in on.</summary>
    public List<Session> Sessions { get; } = [];

    public IEnumerable<AutoGen.CardEntity> Cards => Held<AutoGen.CardEntity>(Account.CardBackpack);
    public IEnumerable<AutoGen.CardDeck> Decks => Held<AutoGen.CardDeck>(Account.DeckList);

    /// <summary>The records of a list of the account, without empty places.</summary>
    public IEnumerable<T> Held<T>(CoreID[]? list) where T : CoreObjectProxy =>
        (list ?? []).Select(id => Records.GetValueOrDefault(id)).OfType<T>();

    /// <summary>
    /// What the client knows of the player: the account and the records that its lists name. Played matches and opened chests
    /// would outgrow a frame.
    /// </summary>
    public IEnumerable<CoreObjectProxy> Mirror()
    {
        var account = Account;
        CoreID[]?[] lists = [account.CardBackpack, account.ItemBackpack, account.DeckList, account.ChestList, account.Achievements, account.Recommend, account.BelongGuild];
        return lists.SelectMany(Held<CoreObjectProxy>).Prepend(account).Distinct();
    }
}
