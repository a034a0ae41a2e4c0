using Quorvex.Battle;

namespace Quorvex.Game;

// What the card looks like.
public partial class QXBattleCard
{
    private static readonly string[] Triggers = ["None", "TurnHint", "Turn", "Out"];
    private static readonly Color Dearer = new(1, 0.45f, 0.4f, 1), Cheaper = new(0.6f, 0.85f, 1, 1);

    [Slot(Optional = true)] private CardFace? m_CardImage;
    [Slot] protected Animator m_Animator;
    [Slot(Optional = true)] private Node? m_NamePlate;
    [Slot(Optional = true)] private Label? m_CostLabel;
    [Slot(Optional = true)] private Node? m_CostObject;

    /// <summary>Mark a card that can be turned, and one whose special ability is always on.</summary>
    [Slot(Optional = true)] private Node? m_TurnObject;
    [Slot(Optional = true)] private Node? m_PassiveObject;

    /// <summary>Covers the part of the price that is missing.</summary>
    [Slot(Optional = true)] protected Image? m_CardMask;

    /// <summary>Stands for a card that spectators may not see yet.</summary>
    [Slot(Optional = true)] private Node? m_UnKnownSprite;
    [Slot(Optional = true)] private Sound? m_SelectSound, m_DropSound, m_TurnSound, m_RefuseSound;

    private QXBattleData.Card? m_Card;

    public QXBattleData.Card? Card
    {
        get => m_Card;
        internal set
        {
            if (m_Card == value)
                return;
            m_Card = value;
            // A card that is being turned shows its new side half-way.
            if (m_State != State.Turning)
                Refresh();
        }
    }

    public int CardID => m_Card?.CardID ?? 0;
    public int Cost => m_Card?.Cost ?? 0;
    public bool HasTurn => m_Card?.SPCard is not null;
    public Node? CostObject => m_CostObject;

    public virtual void Refresh()
    {
        var isUnknown = Hand.IsWatched && m_Card is { DeployCount: 0 } && m_Card.Def.Type != KSGlobalEnum.CARD_TYPE.RACE_SKILL;
        var isOpen = m_Card is not null && !isUnknown;
        m_CardImage?.Show(isOpen ? CardID : 0);
        m_UnKnownSprite?.Active = isUnknown;
        ShowCost(isOpen);
        if (m_CostLabel is not null && m_Card is not null)
        {
            m_CostLabel.Text = Numbers.Text(Cost);
            m_CostLabel.Color = Cost == m_Card.OriginalCost ? Color.White : Cost > m_Card.OriginalCost ? Dearer : Cheaper;
        }
        ShowMarks();
        ShowReadiness();
    }

    public void ShowCost(bool show)
    {
        m_CostObject?.Active = show;
        m_CardMask?.Node.Active = show;
    }

    /// <summary>Faded and covered as far as crystals are missing. The next card is only shown: it has neither that nor a name.</summary>
    protected virtual void ShowReadiness()
    {
        if (m_CardMask is null)
            return;
        var isDear = !Deploying && Control.Crystals < Cost;
        var isNext = Index == QXBattleCardSystem.INVALID_CARD_INDEX;
        m_CardImage?.IsFaded = isDear && !isNext;
        m_NamePlate?.Active = !isNext;
        m_CostObject?.Get<Image>()?.Material = isDear ? CardFace.Grey : null;
        m_CardMask.Fill = isDear && !isNext ? Math.Clamp(1 - Control.CrystalsExact / Cost, 0, 1) : 0;
    }

    protected override void OnFrame()
    {
        // The action has run and did not play the card.
        if (Deploying && !Control.IsBusy(Index))
            GiveBack();
        ShowReadiness();
        // The window can change its size while the finger rests.
        if (m_isDraggingOutside && m_DraggingData is not null)
            PlaceUnder(m_DraggingData);
        if (m_State != State.Using || Deploying)
            return;
        if (Hand.SelectedCard == this && QXBattle.Instance is { IsInterrupted: false })
            UpdateDeployHint();
        else
            DiscardDragComplete();
    }

    private void ShowMarks()
    {
        var isShown = m_Card is not null && !m_isDraggingOutside;
        m_TurnObject?.Active = isShown && HasTurn;
        m_PassiveObject?.Active = isShown && m_Card!.Passive;
    }
}
