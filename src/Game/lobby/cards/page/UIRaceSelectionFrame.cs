namespace Quorvex.Game;

/// <summary>A race to choose, and a way to read about it.</summary>
public sealed class UIRaceSelectionFrame : Component
{
    [Slot] private Button m_Button;

    /// <summary>The card that stands for the race.</summary>
    [Slot] private int m_CardID;

    /// <summary>How its power works. Offered once, when the player first chooses the race.</summary>
    [Slot(Optional = true)] private GuideTask? m_Lesson;

    public Toggle Toggle => field ??= Node.Get<Toggle>()!;
    public int CardID => m_CardID;

    internal void OfferLesson()
    {
        Node.Get<GuideSelfTaught>()?.Learn();
        if (m_Lesson is not null)
            UIGuideMachine.Instance?.Answer(m_Lesson);
    }

    protected override void OnCreate() => m_Button.Click.Add(OnClick_Button);

    private void OnClick_Button()
    {
        if (AutoGen.Card.Resolve(m_CardID) is not { } card)
            return;
        UICardDeck.Instance?.DiscardFocus();
        UILobby.Instance?.ShowRaceInfo(card);
    }
}
