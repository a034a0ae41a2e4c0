namespace Quorvex.Game;

/// <summary>A card that an arena brings.</summary>
public sealed class UIArenaCard : Component
{
    [Slot] private GoodsPicture m_Picture;
    [Slot] private Button m_InfoButton;

    /// <summary>Its day has not come yet.</summary>
    [Slot] private Node m_NotOpenText;

    private AutoGen.Card? m_Card;
    private string m_LegalMessage = "";

    /// <param name="card">The card.</param>
    /// <param name="isLock">The player has not come so far.</param>
    /// <param name="arena">Where it is found.</param>
    public void Assign(AutoGen.Card card, bool isLock, int arena)
    {
        m_Card = card;
        var isOpen = KSArenaConfigDataCenter.IsPublished(card.ID);
        m_Picture.Show(card.ID);
        m_Picture.IsFaded = isLock || !isOpen;
        m_NotOpenText.Active = !isOpen;
        m_LegalMessage = isLock ? QXLocalization.Get(KSGlobalString.ARENA_CARD_INAVAILABLE, arena) : "";
    }

    protected override void OnCreate() => m_InfoButton.Click.Add(OnClick_CardButton);

    private void OnClick_CardButton()
    {
        if (m_LegalMessage.Length > 0)
            UIMessage.Tell(m_LegalMessage);
        else
            UILobby.Instance?.ShowCardInfo(m_Card!, 1);
    }
}
