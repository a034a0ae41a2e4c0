using System.Numerics;

namespace Quorvex.Game;

/// <summary>
/// Rides beside a card that is dragged over the field: its name and level, and how many crystals are missing. Once the card is
/// played it shows what that cost, and goes.
/// </summary>
public sealed class QXDeployCardInfo : Component
{
    [Slot] private Node m_Title;
    [Slot] private Label m_NameText;
    [Slot] private Label m_LvText;
    [Slot] private Node m_CostRoot;
    [Slot] private Label m_CostText;
    [Slot] private Animator m_CostAnimator;
    [Slot] private Node m_NeedCostRoot;
    [Slot] private Label m_NeedCostText;
    [Slot] private Image m_NeedCostImage;
    [Slot] private Animator m_NeedCostAnimator;

    private QXBattleCard? m_RefCard;

    public void Show(QXBattleCard card, Vector3 worldPos)
    {
        Node.Active = true;
        if (m_RefCard != card)
            Refresh(card);
        if (Node.Parent is UiNode parent && ScreenPoint.TryFind(worldPos, parent, out var point))
            ((UiNode)Node).Position = new(point, 0);
        m_RefCard = card;
        m_CostRoot.Active = false;
        ShowShortage(card);
    }

    public void Hide()
    {
        m_RefCard = null;
        Node.Active = false;
    }

    /// <summary>The card has been played: the panel shows its price and ends.</summary>
    public void ShowCost(QXBattleCard card)
    {
        m_RefCard = null;
        m_Title.Active = false;
        m_CostRoot.Active = card.Cost > 0;
        m_CostText.Text = $"-{card.Cost}";
        Node.DestroyAfter(m_CostAnimator.Length);
    }

    protected override void OnFrame()
    {
        if (m_RefCard is not null)
            ShowShortage(m_RefCard);
    }

    private void Refresh(QXBattleCard card)
    {
        m_NameText.Text = QXLocalization.Get(QXAssets.GetCard(card.CardID).NameID);
        m_NeedCostRoot.Active = false;
        m_LvText.Text = Text.Format(QXLocalization.Get(KSGlobalString.BATTLE_DEPLOY_CARD_LEVEL), card.Card?.Level);
    }

    private void ShowShortage(QXBattleCard card)
    {
        var control = QXBattle.Instance!.Control;
        if (control.Crystals < card.Cost) m_NeedCostRoot.Active = true;
        else if (m_NeedCostRoot.Active) m_NeedCostAnimator.SetTrigger("HideNeedCost");
        m_NeedCostText.Text = $"{control.Crystals}/{card.Cost}";
        m_NeedCostImage.Fill = Math.Clamp(control.CrystalsExact / card.Cost, 0, 1);
    }
}
