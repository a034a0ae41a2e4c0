namespace Quorvex.Game;

/// <summary>A place for a card. The card itself floats above it, so it is this that takes the taps.</summary>
public class UICardSlot : Component, IPointerDown, IPointerClick
{
    [Slot] private UiNode m_ContentRect;
    [Slot] private bool m_Interactable = true;

    /// <summary>Where the card stands.</summary>
    public UiNode contentRect => m_ContentRect;

    public UICard? pluggedCard { get; private set; }

    public bool IsInCollection => Collection is not null;

    /// <summary>Takes a card away from where it was. The one that stood here belongs nowhere then.</summary>
    public void SetCard(UICard card)
    {
        if (pluggedCard == card)
            return;
        Discard();
        card.origin?.Recycle();
        (pluggedCard, card.origin) = (card, this);
    }

    public void Discard()
    {
        pluggedCard?.origin = null;
        pluggedCard = null;
    }

    /// <summary>Empties it. A collection takes it out, too.</summary>
    public void Recycle()
    {
        if (Collection is { } collection)
            collection.RecycleSlot(this);
        else
            Discard();
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (pluggedCard is { obtained: true, cardData: { } card } view)
            UICardPage.Instance?.CardBrief?.Assign(card, view.level, (UiNode)Node, pointer);
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        // A player who has read about the card wants nothing else of it.
        if (m_Interactable && UICardPage.Instance is not { CardBrief.IsOpen: true })
            UICardDeck.Instance?.OnFocus(this);
    }

    private UICardCollection? Collection => Node.GetAbove<UICardCollection>();
}
