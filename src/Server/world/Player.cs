namespace Quorvex.Server;

/// <summary>An account with everything that belongs to it. Guilds and matches belong to owners without an account.</summary>
public sealed class Player(int id)
{
    public int ID => id;

    /// <summary>All rows of the account, also those that no client ever sees.</summary>
    public Dictionary<CoreID, CoreObjectProxy> Records { get; } = [];

    public AutoGen.Account Account => (AutoGen.Account)Records[new(AutoGen.Account.Category, id)];

    public bool IsPlayer => Records.ContainsKey(new(AutoGen.Account.Category, id));

    /// <summary>He belongs to the cast: nobody plays him.</summary>
    public bool IsSimulated { get; set; }

    /// <summary>The guild that this owner is; none for players, who name theirs in the account.</summary>
    public AutoGen.Guild? Guild => Records.GetValueOrDefault(new(AutoGen.Guild.Category, id)) as AutoGen.Guild;

    /// <summary>What the server alone keeps of the player; see <see cref="Changes.Secret"/>.</summary>
    public CoreObjectProxy? Secret(string category) => Records.GetValueOrDefault(new(category, id));

    /// <summary>The one that he logged in from last. A check-in to a match is taken to come from there, too.</summary>
    public string Device { get; set; } = "";

    /// <summary>The connections that this player has logged in on.</summary>
    public List<Session> Sessions { get; } = [];

    public IEnumerable<AutoGen.CardEntity> Cards => Held<AutoGen.CardEntity>(Account.CardBackpack);
    public IEnumerable<AutoGen.CardDeck> Decks => Held<AutoGen.CardDeck>(Account.DeckList);

    public IEnumerable<AutoGen.ItemEntity> Items => Held<AutoGen.ItemEntity>(Account.ItemBackpack);

    /// <summary>Shows him a banner, if he is here.</summary>
    public void Tell(EInGameMsgType type, int text, params string[] args)
    {
        var message = KSGuildChatCenter.ToBanner(type, text, args);
        foreach (var session in Sessions)
            Down.NetInGameMsgAck.Send(session.Net, type, message);
    }

    /// <summary>How many copies of a card, or pieces of an item, the player has.</summary>
    public int CountOf(CoreID kind) => kind.Category == AutoGen.Card.Category
        ? Cards.FirstOrDefault(card => card.Template == kind.ID)?.Count ?? 0
        : Items.FirstOrDefault(item => item.Template == kind.ID)?.Count ?? 0;

    /// <summary>Which card or item one of the player's own records is; none for those of others.</summary>
    public CoreID? KindOf(CoreID entity) =>
        Cards.FirstOrDefault(card => card.ID == entity) is { } card ? new(AutoGen.Card.Category, card.Template)
        : Items.FirstOrDefault(item => item.ID == entity) is { } item ? new(AutoGen.Item.Category, item.Template)
        : null;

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
        CoreID[]?[] lists =
        [
            account.CardBackpack, account.ItemBackpack, account.DeckList, account.ChestList,
            account.Achievements, account.Recommend,
        ];
        CoreObjectProxy?[] own = [account, Guilds.Of(account)];
        return own.OfType<CoreObjectProxy>().Concat(lists.SelectMany(Held<CoreObjectProxy>)).Distinct();
    }
}
