namespace Quorvex.Game;

/// <summary>Opens under a card that was tapped, with what can be done with it. It stays with the card wherever that goes.</summary>
public sealed class UIFocusCardPanel : Component
{
    private const float ScrollTime = 0.15f;

    [Slot] private Button m_InfoButton, m_UseButton;
    [Slot] private UiNode m_Frame;

    /// <summary>Room to the edges of the view.</summary>
    [Slot] private Vector2 m_ViewportPadding;

    /// <summary>None closes the panel.</summary>
    public UICard? focusCard
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Refresh();
        }
    }

    protected override void OnCreate()
    {
        m_InfoButton.Click.Add(OnClick_InfoButton);
        m_UseButton.Click.Add(OnClick_UseButton);
    }

    protected override void OnFrame()
    {
        if (focusCard is { } card)
            ((UiNode)Node).Position = ((UiNode)card.Node).Position;
    }

    private void Refresh()
    {
        Node.Active = focusCard is not null;
        if (focusCard is not { } card)
            return;
        ((UiNode)Node).Position = ((UiNode)card.Node).Position;
        // In front of all cards but this one.
        Node.Index = Node.Parent!.Children.Count - 1;
        card.Node.Index = Node.Parent.Children.Count - 1;
        UICardPage.Instance?.ScrollView.Show(m_Frame, m_ViewportPadding, ScrollTime);
    }

    private void OnClick_InfoButton()
    {
        if (focusCard is { } card)
            UILobby.Instance?.ShowCardInfo(card, showBottomToolbar: true);
        focusCard = null;
    }

    private void OnClick_UseButton()
    {
        if (focusCard is { } card)
            UICardDeck.Instance?.UseCard(card);
        focusCard = null;
    }
}
