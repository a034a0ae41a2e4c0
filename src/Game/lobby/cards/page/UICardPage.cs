namespace Quorvex.Game;

/// <summary>
/// The player's collection, with his decks on top. It has a <see cref="UICard"/> for every card of the game, by which all the lobby
/// finds out what he has of it.
/// </summary>
public sealed class UICardPage : Component
{
    [Slot] private UICardDeck m_CardDeck;
    [Slot(Optional = true)] private UICardBrief? m_CardBrief;
    [Slot] private UICard m_CardPrefab;
    [Slot] private UiNode m_CardsRoot;
    [Slot] private ScrollView m_ScrollView;

    private readonly List<UICard> m_Cards = [];

    [Only] public static UICardPage? Instance { get; private set; }

    /// <summary>Another deck is shown.</summary>
    public Signal OnDeckIndexChanged { get; } = new();

    /// <summary>A card of the collection was tapped and can be used.</summary>
    public Signal OnCardSelected { get; } = new();

    /// <summary>By their numbers.</summary>
    public IReadOnlyList<UICard> Cards => m_Cards;
    public UICardBrief? CardBrief => m_CardBrief;

    /// <summary>The cards hang here, over their slots, and scroll along with them.</summary>
    public UiNode cardRoot => m_CardsRoot;
    public ScrollView ScrollView => m_ScrollView;

    /// <summary>The player's copies by the numbers of their cards.</summary>
    public static AutoGen.CardEntity[] GetBackpack() =>
    [
        .. (QXClient.Account?.CardBackpack ?? []).Select(id => AutoGen.CardEntity.Resolve(id.ID)).OfType<AutoGen.CardEntity>().OrderBy(held => held.Template),
    ];

    /// <summary>Makes all cards, some in each frame. Their pictures are painted now, while the lobby is still loading.</summary>
    public IEnumerator Initial()
    {
        var (made, since) = (new SortedList<int, UICard>(), Clock.Real);
        foreach (var (card, arena) in AllCards())
        {
            if (card is null || made.ContainsKey(card.SerialNumber))
                continue;
            var view = m_CardPrefab.Instantiate(m_CardsRoot);
            view.Assign(card, arena);
            made.Add(card.SerialNumber, view);
            if (Clock.Real - since < ClientBattleData.LoadingBudget)
                continue;
            yield return null;
            since = Clock.Real;
        }
        m_Cards.AddRange(made.Values);
        ShowHoldings();
        m_CardDeck.Reset(initial: true);
        this.Follow(() =>
        {
            ShowHoldings();
            m_CardDeck.Reset(initial: false);
        });
    }

    public UICard? FindCard(int cardId) =>
        QXExtensions.BinarySearch(m_Cards.Count, at => m_Cards[at].cardData!.SerialNumber.CompareTo(cardId)) is >= 0 and var at ? m_Cards[at] : null;

    public UICard? FindCardWithEntityID(int entityId) => AutoGen.CardEntity.Resolve(entityId) is { } held ? FindCard(held.Template) : null;

    /// <summary>Goes to the top and stays there.</summary>
    public void LockToTop(bool isOn)
    {
        if (isOn)
            m_ScrollView.Position = 1;
        m_ScrollView.Vertical = !isOn;
    }

    /// <summary>Called by the pager.</summary>
    public void OnPageLeave()
    {
        m_CardDeck.DiscardUse();
        m_CardDeck.DiscardFocus();
    }

    /// <summary>Some stand here twice; the first time counts.</summary>
    private static IEnumerable<(AutoGen.Card?, AutoGen.ArenaConfig?)> AllCards()
    {
        foreach (var (arena, card) in KSArenaConfigDataCenter.GetAllCardsFull())
            yield return (AutoGen.Card.Resolve(card.ID), arena);
        foreach (var limit in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.Limit>())
            if (CoreID.FromCombined(limit.Target) is { Category: AutoGen.Card.Category } card)
                yield return (AutoGen.Card.Resolve(card.ID), null);
    }

    private void ShowHoldings()
    {
        var backpack = GetBackpack().ToLookup(held => held.Template);
        foreach (var view in m_Cards)
            view.Refresh(backpack[view.cardData!.SerialNumber].FirstOrDefault());
    }
}
