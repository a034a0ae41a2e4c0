namespace Quorvex.Game;

/// <summary>
/// The deck editor. A card is tapped, lifted into the use slot, and put into the deck; who stood there goes back into the collection.
/// All that happens are cards that change their slots: <see cref="Rearrange"/> then brings each to where it belongs.
/// </summary>
public sealed partial class UICardDeck : Component, IPointerClick
{
    private const int MAX_SLOTS = KSGlobalDefine.MAX_DECK_CARDS;

    /// <summary>What is there while a card is put into the deck, and what is not.</summary>
    [Slot] private Node[] m_UseFrames, m_NormalFrames;

    [Slot] private UICardSlot m_UseSlot;
    [Slot] private UiNode m_SlotsRootRect, m_Collection;
    [Slot] private UIDeckSlot m_SlotPrefab;
    [Slot] private UIFocusCardPanel m_FocusSlot;
    [Slot] private Label m_BackpackText, m_CostAverageText;
    [Slot(Optional = true)] private Button? m_SimulateButton;

    /// <summary>The player's cards by <see cref="KSGlobalEnum.CARD_RACE"/>.</summary>
    [Slot] private UICardCollection[] m_CardBackCollections;
    [Slot] private UICardCollection m_LimitCollections, m_NotObtainedCollection;

    private readonly UIDeckSlot[] m_DeckSlots = new UIDeckSlot[MAX_SLOTS];
    private AutoGen.CardDeck? m_CurrentDeck;
    private bool m_DeckIsDirty;

    /// <summary>The deck and the player's cards for which the page was last arranged.</summary>
    private int[] arranged = [];

    /// <summary>The window in which the cards have found their places.</summary>
    private Vector2 window;

    public enum State { Normal, Using }

    [Only] public static UICardDeck? Instance { get; private set; }

    public State state { get; private set; }

    public bool isScrollAnimating => Page.ScrollView.IsAnimating;

    /// <summary>Shows the player's cards as the records have them.</summary>
    /// <param name="initial">At once, for the first time.</param>
    public void Reset(bool initial)
    {
        UnsavedDecks.Restore();
        if (initial)
        {
            currentIndexOfDeck = QXClient.Account?.Deck ?? 0;
            Listen();
            // A battle may have come between.
            UILobby.Instance?.UpdateDeck();
        }
        m_CurrentDeck = QXClient.Account?.DeckList?.ElementAtOrDefault(currentIndexOfDeck) is { } deck ? AutoGen.CardDeck.Resolve(deck.ID) : null;
        // It costs more than all other pages together, and most changes move no card.
        int[] now =
        [
            currentIndexOfDeck, .. (m_CurrentDeck?.CardList ?? []).Select(static card => card.ID),
            .. Page.Cards.Select(static card => card.entityData?.SerialNumber ?? 0),
        ];
        if (initial || !now.AsSpan().SequenceEqual(arranged))
            Rearrange(Distribute, glides: static _ => true, atOnce: initial);
        arranged = now;
    }

    /// <summary>A slot was tapped.</summary>
    public void OnFocus(UICardSlot slot)
    {
        if (m_CurrentDeck is null || slot == m_UseSlot)
            return;
        if (slot is UIDeckSlot && state == State.Using)
            PutCard(slot);
        else if (state == State.Using)
            DiscardUse();
        else if (slot.pluggedCard is not { cardData: { } card } view)
            return;
        else if (!view.obtained && QXClient.Account?.Trophy < view.arenaData?.Trophy)
            UIMessage.Hint(KSGlobalString.ARENA_CARD_INAVAILABLE, view.arenaData.Arena);
        else if (!view.obtained)
            UILobby.Instance?.ShowCardInfo(card, 1);
        else if (CanUse(view))
        {
            m_FocusSlot.focusCard = view;
            Page.OnCardSelected.Raise();
        }
        else
            UILobby.Instance?.ShowCardInfo(view, showBottomToolbar: true);
    }

    /// <summary>The player has the card, it is not in the deck yet, and the deck's race can play it.</summary>
    public bool CanUse(UICard card) =>
        card.obtained && card.origin is not (null or UIDeckSlot) && KSGlobalEnum.IsCardForRace((KSGlobalEnum.RACE_TYPE)selectedRace, card.Race);

    /// <summary>Lifts a card of the collection; the next tap puts it into the deck.</summary>
    public void UseCard(UICard card)
    {
        if (state != State.Normal || !CanUse(card))
            return;
        DiscardFocus();
        Rearrange(() =>
        {
            card.origin?.Discard(); // nobody closes up before it is put somewhere
            m_UseSlot.SetCard(card);
            Enter(State.Using);
        }, glides: view => view == card);
    }

    /// <summary>Puts the card in hand into a place of the deck.</summary>
    public void PutCard(UICardSlot slot)
    {
        if (state != State.Using || m_UseSlot.pluggedCard is not { } used)
            return;
        var displaced = slot.pluggedCard;
        Rearrange(() =>
        {
            Enter(State.Normal);
            if (displaced is not null)
                PutBack(displaced);
            slot.SetCard(used);
        }, glides: view => view == used || view == displaced);
        m_DeckIsDirty = true;
        CommitDeck();
        RefreshAverageCost();
    }

    /// <summary>Puts the card in hand back into the collection.</summary>
    public void DiscardUse()
    {
        if (state != State.Using || m_UseSlot.pluggedCard is not { } used)
            return;
        Rearrange(() =>
        {
            Enter(State.Normal);
            PutBack(used);
        }, glides: view => view == used);
    }

    /// <summary>Where nothing else takes the tap. Between the cards of the deck it was meant for one of them.</summary>
    public void OnPointerClick(PointerEvent pointer)
    {
        if (!m_SlotsRootRect.WorldRect.Contains(pointer.Position))
            DiscardUse();
    }

    public void DiscardFocus() => m_FocusSlot.focusCard = null;

    /// <summary>Brings a card into the middle of the page.</summary>
    public void SmoothScrollTo(UICard card) => Page.ScrollView.Align((UiNode)card.Node, new(0.5f), new(0.5f), 0.15f);

    protected override void OnCreate()
    {
        for (var i = 0; i < MAX_SLOTS; i++)
            m_DeckSlots[i] = m_SlotPrefab.Instantiate(m_SlotsRootRect);
        m_SortButton.Click.Add(OnClick_Sort);
        m_SimulateButton?.Click.Add(static () => UILobby.Instance?.ShowExerciseWindow());
    }

    /// <summary>The cards float above their slots, which another window puts elsewhere.</summary>
    protected override void OnFrame()
    {
        if (window == Canvas.Window)
            return;
        window = Canvas.Window;
        Rearrange(() => Enter(state), glides: static _ => false, atOnce: true);
    }

    private static UICardPage Page => UICardPage.Instance!;

    private IEnumerable<UICardCollection> Collections => [.. m_CardBackCollections, m_LimitCollections, m_NotObtainedCollection];

    /// <summary>In a wide window the collection stands beside the deck, and not below it.</summary>
    private bool IsWide => m_Collection.WorldRect.X >= m_SlotsRootRect.WorldRect.Right;

    /// <summary>Each card goes to its place of the deck, or into the collection that it belongs to.</summary>
    private void Distribute()
    {
        foreach (var slot in m_DeckSlots)
            slot.Discard();
        foreach (var collection in Collections)
            collection.RecycleAll();

        var place = 0;
        foreach (var id in m_CurrentDeck?.CardList?.Take(MAX_SLOTS) ?? [])
            if (Page.FindCardWithEntityID(id.ID) is { } card)
                m_DeckSlots[place++].SetCard(card);
            else
                place++;
        m_DeckIsDirty = false;
        // The card in hand may have come into the deck another way.
        if (state == State.Using && m_UseSlot.pluggedCard is null)
            Enter(State.Normal);

        foreach (var card in Page.Cards)
            if (card.origin is null)
                PutBack(card);
        if (m_FocusSlot.focusCard is { } focused && !CanUse(focused))
            DiscardFocus();
        m_BackpackText.Text = QXLocalization.Get(KSGlobalString.CARD_AMOUNT, QXClient.Account?.CardBackpack?.Length ?? 0);
        RefreshAverageCost();
        ShowSortText();
        ShowRace();
    }

    /// <summary>Into the collection.</summary>
    private void PutBack(UICard card)
    {
        if (!card.obtained)
            m_NotObtainedCollection.Insert(card, Compare_Arena);
        else if (card.isLimit)
            m_LimitCollections.Insert(card, cardOrderComparer);
        else
            m_CardBackCollections[(int)card.Race].Insert(card, cardOrderComparer);
    }

    /// <summary>
    /// What the chosen race can play stands first and in colour, its own cards before those of everybody. Cards still to be found
    /// are pale.
    /// </summary>
    private void ShowRace()
    {
        for (var race = 0; race < m_CardBackCollections.Length; race++)
        {
            var fits = KSGlobalEnum.IsCardForRace((KSGlobalEnum.RACE_TYPE)selectedRace, (KSGlobalEnum.CARD_RACE)race);
            m_CardBackCollections[race].chroma = fits;
            if (race != (int)KSGlobalEnum.CARD_RACE.ORC)
                m_CardBackCollections[race].Node.PlaceBefore((fits ? m_CardBackCollections[(int)KSGlobalEnum.CARD_RACE.ORC] : m_NotObtainedCollection).Node);
        }
        foreach (var card in m_LimitCollections.cards)
            card.chroma = KSGlobalEnum.IsCardForRace((KSGlobalEnum.RACE_TYPE)selectedRace, card.Race);
        foreach (var card in m_NotObtainedCollection.cards)
            card.IsFaded = true;
        foreach (var slot in m_DeckSlots)
            slot.pluggedCard?.chroma = true;
    }

    private void Enter(State next)
    {
        state = next;
        if (next == State.Normal)
            foreach (var collection in Collections)
                collection.CloseUp();
        foreach (var frame in m_UseFrames)
            frame.Active = next == State.Using;
        foreach (var frame in m_NormalFrames)
            frame.Active = next == State.Normal;
        m_Collection.Active = true; // only then it has a place
        var isWide = IsWide;
        m_Collection.Active = next == State.Normal || isWide;
        foreach (var slot in m_DeckSlots)
            slot.state = next == State.Using ? UIDeckSlot.State.Highlighted : UIDeckSlot.State.Normal;
        Page.LockToTop(next == State.Using && !isWide);
    }

    /// <summary>
    /// Moves cards between slots, then brings every one to where it belongs. A card is seen where its slot is.
    /// </summary>
    /// <param name="change">Moves them, and may change what is shown of the page.</param>
    /// <param name="glides">Which of the cards that are seen before and after glide there; the others stand there at once.</param>
    /// <param name="atOnce">None does.</param>
    private void Rearrange(Action change, Func<UICard, bool> glides, bool atOnce = false)
    {
        var cards = Page.Cards;
        var before = new Vector3[cards.Count];
        for (var i = 0; i < cards.Count; i++)
            before[i] = cards[i].Node.WorldPosition;
        change();
        foreach (var collection in Collections)
            collection.RefreshContent();

        for (var i = 0; i < cards.Count; i++)
        {
            if (cards[i] is not { origin: { } slot } card)
                continue;
            if (card.Node.Get<TransformRestorable>() is { } lift)
            {
                lift.MovePlaceTo(slot.contentRect); // the card itself stays with the guide
                continue;
            }
            var isSeen = IsShown(slot);
            var moves = !atOnce && isSeen && card.Node.IsActive && (card.IsGliding || glides(card));
            card.Node.Active = isSeen;
            if (moves)
                card.AnimateToOrigin(from: before[i]);
            else
                card.ImmediateToOrigin();
        }
    }

    private bool IsShown(UICardSlot slot)
    {
        for (var node = slot.Node; node is not null && node != Node; node = node.Parent)
            if (!node.Active)
                return false;
        return true;
    }

    private void RefreshAverageCost()
    {
        var sum = m_DeckSlots.Sum(slot => slot.pluggedCard?.cardData?.Cost ?? 0);
        m_CostAverageText.Text = QXLocalization.Get(KSGlobalString.CARD_AVERAGE_COST, Text.Of($"{sum / (decimal)MAX_SLOTS:0.#}"));
    }
}
