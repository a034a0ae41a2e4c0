namespace Quorvex.Game;

/// <summary>
/// Rides beside a card that is dragged over the field: its name and level, and how many crystals are missing. Dropped too early,
/// the card waits for them. Once it is played the panel shows what that cost, and goes.
/// </summary>
public sealed class QXDeployCardInfo : Component
{
    [Slot] private Node m_Title;
    [Slot] private Label m_NameText, m_LvText;
    [Slot] private Node m_CostRoot;
    [Slot] private Label m_CostText;
    [Slot] private Animator m_CostAnimator;
    [Slot] private Node m_NeedCostRoot;
    [Slot] private Label m_NeedCostText;
    [Slot] private Image m_NeedCostImage;
    [Slot] private Animator m_NeedCostAnimator;

    private QXBattleCard? m_RefCard;
    private bool isShort;

    public void Show(QXBattleCard card, Vector3 worldPos)
    {
        Node.Active = true;
        if (m_RefCard != card)
            Refresh(card);
        if (Node.Parent is UiNode parent && ScreenPoint.TryFind(worldPos, parent, out var point))
            ((UiNode)Node).Position = new(point, 0);
        m_RefCard = card;
        m_CostRoot.Active = false;
        ShowShortage(card.Cost);
    }

    public void Hide()
    {
        m_RefCard = null;
        Node.Active = false;
    }

    /// <summary>The card has been dropped: once it is paid the panel shows its price and ends.</summary>
    public void Pay(QXBattleCard card)
    {
        m_RefCard = null;
        m_NameText.Node.Active = m_LvText.Node.Active = false;
        StartTask(WaitAndPay(card.Index, card.Cost));
    }

    protected override void OnFrame()
    {
        if (m_RefCard is not null)
            ShowShortage(m_RefCard.Cost);
    }

    private IEnumerator WaitAndPay(int slot, int cost)
    {
        while (QXBattle.Instance!.Control.IsWaiting(slot))
        {
            ShowShortage(cost);
            yield return null;
        }
        m_Title.Active = false;
        m_CostRoot.Active = cost > 0;
        m_CostText.Text = $"-{cost}";
        Node.DestroyAfter(m_CostAnimator.Length);
    }

    private void Refresh(QXBattleCard card)
    {
        m_NameText.Text = QXLocalization.Get(QXAssets.GetCard(card.CardID).NameID);
        m_NeedCostRoot.Active = isShort = false;
        m_LvText.Text = QXLocalization.Get(KSGlobalString.BATTLE_DEPLOY_CARD_LEVEL, card.Card?.Level);
    }

    private void ShowShortage(int cost)
    {
        var control = QXBattle.Instance!.Control;
        var wasShort = isShort;
        isShort = control.Crystals < cost;
        if (isShort && !wasShort)
        {
            m_NeedCostRoot.Active = false; // its animation begins anew
            m_NeedCostRoot.Active = true;
        }
        else if (wasShort && !isShort) m_NeedCostAnimator.SetTrigger("HideNeedCost");
        if (!isShort) return;
        m_NeedCostText.Text = $"{control.Crystals}/{cost}";
        m_NeedCostImage.Fill = Math.Clamp(control.CrystalsExact / cost, 0, 1);
    }
}
