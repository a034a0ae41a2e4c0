namespace Quorvex.Game;

/// <summary>A race to choose, and a way to read about it.</summary>
public sealed class UIRaceSelectionFrame : Component
{
    [Slot] private Button m_Button;

    /// <summary>The card that stands for the race.</summary>
    [Slot] private int m_CardID;

    public Toggle Toggle => field ??= Node.Get<Toggle>()!;
    public int CardID => m_CardID;

    protected override void OnCreate() => m_Button.Click.Add(OnClick_Button);

    private void OnClick_Button()
    {
        if (AutoGen.Card.Resolve(m_CardID) is not { } card)
            return;
        UICardDeck.Instance?.DiscardFocus();
        UILobby.Instance?.ShowRaceInfo(card);
    }
}
