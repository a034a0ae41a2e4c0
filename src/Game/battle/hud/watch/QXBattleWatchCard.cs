using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>A card that a watched player has shown.</summary>
public sealed class QXBattleWatchCard : Component
{
    [Slot] private CardFace m_Image;
    [Slot] private Node m_TurnFrame;

    private QXBattleData.Card? m_CardInfo;

    public bool HasDeploy => m_CardInfo is not null;

    /// <summary>Whether this is the card, or one whose other side it is.</summary>
    public bool Contains(QXBattleData.Card card) => m_CardInfo is not null && (m_CardInfo == card || m_CardInfo.SPCard == card);

    public void Assign(QXBattleData.Card card)
    {
        m_CardInfo = card;
        Refresh();
    }

    public void Refresh()
    {
        m_Image.Show(m_CardInfo?.CardID ?? 0);
        m_TurnFrame.Active = m_CardInfo is { Intiative: true } or { SPCard.DeployCount: > 0 };
    }
}
