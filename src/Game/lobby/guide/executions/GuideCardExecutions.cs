namespace Quorvex.Game;

/// <summary>Points at a card of the card page until the player taps it, or tells him about it.</summary>
public sealed class GuideExecutionCardOperation : GuideExecution
{
    public enum OperationType { Tip, Click }

    public int TipStringID;
    public CardFinder CardFinder = new();
    public OperationType Operation;

    public override IEnumerator OnStart()
    {
        if (CardFinder.FindCard() is not { } card || UICardDeck.Instance is not { } deck || UIGuideWindow.Instance is not { } window)
            yield break;
        card.ImmediateToOrigin();
        deck.SmoothScrollTo(card);
        while (deck.isScrollAnimating)
            yield return null;
        if (Operation == OperationType.Tip)
        {
            yield return window.TipObjectUntilClicked((UiNode)card.Node, TipStringID);
            yield break;
        }
        yield return window.ClickObject((UiNode)card.Node, TipStringID);
        // The slot below the card takes its taps, and this one was for the guide.
        if (card.origin is { } slot)
            deck.OnFocus(slot);
        do
            yield return null;
        while (deck.isScrollAnimating);
    }
}

/// <summary>Waits until the deck is being changed, or no longer.</summary>
public sealed class GuideExecutionDeckOperation : GuideExecution
{
    public UICardDeck.State WaitState;

    public override IEnumerator OnStart()
    {
        while (UICardDeck.Instance is { } deck && deck.state != WaitState)
            yield return null;
    }
}

/// <summary>Waits until the player looks at the decks of a race.</summary>
public sealed class GuideExecutionDeckRaceOperation : GuideExecution
{
    public KSGlobalEnum.RACE_TYPE WaitRace;

    public override IEnumerator OnStart()
    {
        while (UICardDeck.Instance is { } deck && deck.selectedRace != (int)WaitRace)
            yield return null;
    }
}
