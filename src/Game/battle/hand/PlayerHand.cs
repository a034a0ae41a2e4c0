using Quorvex.Battle;
using Card = Quorvex.Battle.QXBattleData.Card;

namespace Quorvex.Game;

/// <summary>
/// The cards of one player as they lie on the table. Which card is where the battle knows; here its widgets follow, so that a
/// played one becomes the next and the next one moves up.
/// </summary>
internal sealed class PlayerHand
{
    private const int Size = QXBattleCardSystem.MAX_MAIN_CARD, Race = QXBattleCardSystem.RACE_CARD_INDEX,
        Ambush = QXBattleCardSystem.AMBUSH_CARD_INDEX, None = QXBattleCardSystem.INVALID_CARD_INDEX;

    private readonly QXBattleCardSlotSet slots;
    private readonly PlayerBattleCards cards;
    private readonly QXBattleCard[] hand = new QXBattleCard[Size];
    private QXBattleCard next, ambush;

    public PlayerHand(QXBattleHUD hud, DeployHints hints, PlayerControl control, QXBattleCardSlotSet slots, CardShowType showType)
    {
        (Hud, Hints, Control, this.slots, ShowType) = (hud, hints, control, slots, showType);
        cards = control.Sim.Cards.GetPlayerCards(control.Seat.Index);
        for (var i = 0; i < Size; i++)
            hand[i] = Make(hud.m_CardTemplate, slots.m_HandSlots[i], i);
        next = Make(hud.m_CardTemplate, slots.m_NextSlot, None);
        ambush = Make(hud.m_CardTemplate, slots.m_MainSlot, Ambush);
        var race = control.Sim.Data.Players[control.Seat.Index].Race;
        RaceCard = (QXRaceCard)Make(race switch
        {
            KSGlobalEnum.RACE_TYPE.DEVIL => hud.m_DevilCardTemplate,
            KSGlobalEnum.RACE_TYPE.FUSION => hud.m_FusionCardTemplate,
            _ => hud.m_HumanCardTemplate,
        }, slots.m_MainSlot, Race);
        slots.m_MainSlot.RefreshRace(race);
        slots.Node.Active = true;
        Follow();
    }

    public QXBattleHUD Hud { get; }
    public DeployHints Hints { get; }
    public PlayerControl Control { get; }
    public CardShowType ShowType { get; }
    public QXRaceCard RaceCard { get; }

    /// <summary>The viewer sits there, as a player or looking over a shoulder.</summary>
    public bool IsOwn => Control.Seat == Control.Sim.Data.MainID;
    public bool IsControllable => ShowType == CardShowType.OPEN_CONTROLLABLE;
    public bool IsWatched => Control.Sim.Data.IsWatch;

    /// <summary>The chosen card. What the viewer chooses holds at once, what others choose when their action has run.</summary>
    public QXBattleCard? SelectedCard => this[IsControllable ? Control.Selected : cards.SelectedSlot];

    public QXBattleCard? this[int slot] => slot switch
    {
        >= 0 and < Size => hand[slot],
        Race => RaceCard,
        Ambush => ambush,
        _ => null,
    };

    public Quorvex.Battle.QXRaceCard? RaceState => cards.RaceCard;

    public void Select(QXBattleCard card)
    {
        Control.Select(card.Index);
        ShowSelection();
    }

    public void Deselect(QXBattleCard card)
    {
        if (IsControllable && Control.Selected == card.Index && card.Index != None)
            Control.Select(None);
        ShowSelection();
    }

    /// <summary>Whether the race card takes a card that was let go above it.</summary>
    public bool DropOnRace(QXBattleCard card, PointerEvent pointer) =>
        slots.m_MainSlot.m_CardContent.Contains(pointer.Position) && RaceCard.OnDrop(card);

    /// <summary>Before the match: one card after another, with both its sides, as it will lie on the table.</summary>
    public IEnumerable<UiNode> ShowDeck()
    {
        foreach (var card in Control.Sim.Data.Players[Control.Seat.Index].DeckCards)
            foreach (var side in new[] { card, card.SPCard }.OfType<Card>())
            {
                Show(hand[0], side);
                yield return (UiNode)hand[0].Node;
            }
        Follow();
    }

    /// <summary>The cards fly from the next one's place into the hand.</summary>
    public void Deal()
    {
        Follow();
        foreach (var card in hand)
        {
            var slot = slots.m_HandSlots[card.Index];
            card.SetSlot(slots.m_NextSlot, QXBattleCard.MoveOption.MoveToOrigin);
            card.SetSlot(slot, QXBattleCard.MoveOption.AnimateToOrigin);
        }
    }

    /// <summary>The card of a slot is being played; its slot still holds it.</summary>
    public void Played(int slot)
    {
        if (this[slot] is not { } played)
            return;
        played.OnDeploySuccess();
        if (slot < Size)
            (hand[slot], next) = (MoveUp(slot), Lay(played, slots.m_NextSlot, None, QXBattleCard.MoveOption.MoveToOrigin));
    }

    /// <summary>The card of a slot was set aside on the race card's place.</summary>
    public void SetAside(int slot)
    {
        var (card, free) = (hand[slot], ambush);
        card.OnDeploySuccess();
        hand[slot] = MoveUp(slot);
        next = Lay(free, slots.m_NextSlot, None, QXBattleCard.MoveOption.MoveToOrigin);
        ambush = Lay(card, slots.m_MainSlot, Ambush, QXBattleCard.MoveOption.AnimateToOrigin);
        ambush.Refresh(); // it costs nothing now
    }

    /// <summary>Shows the cards that the battle knows in these places.</summary>
    public void Follow()
    {
        for (var i = 0; i < Size; i++)
            Show(hand[i], Control.Shown(i));
        Show(next, cards.NextCard);
        Show(ambush, cards.AmbushCard);
        Show(RaceCard, cards.AmbushCard is null ? cards.RaceCard?.Card : null);
        ShowSelection();
    }

    public void RefreshCosts()
    {
        foreach (var card in hand)
            card.Refresh();
    }

    public void Shake(bool enable)
    {
        foreach (var card in hand)
            card.Shake(enable);
        if (enable)
            return;
        // The card that was played meanwhile lies in one of these places.
        next.Shake(false);
        ambush.Shake(false);
    }

    public void MoveAllToOrigin()
    {
        foreach (var card in hand)
            card.MoveToOrigin();
        next.MoveToOrigin();
        ambush.MoveToOrigin();
        RaceCard.MoveToOrigin();
    }

    public void ShowSelection()
    {
        var selected = SelectedCard;
        foreach (var card in hand)
            card.Highlighted = card == selected;
        ambush.Highlighted = ambush == selected;
        RaceCard.Highlighted = RaceCard == selected;
    }

    private static void Show(QXBattleCard widget, Card? card)
    {
        widget.Card = card;
        widget.Node.Active = card is not null;
    }

    private QXBattleCard Make(QXBattleCard template, QXBattleCardSlot slot, int index)
    {
        var card = template.Instantiate(slot.m_CardContent);
        card.Hand = this;
        return Lay(card, slot, index, QXBattleCard.MoveOption.MoveToOrigin);
    }

    private QXBattleCard MoveUp(int slot) => Lay(next, slots.m_HandSlots[slot], slot, QXBattleCard.MoveOption.AnimateToOrigin);

    private static QXBattleCard Lay(QXBattleCard card, QXBattleCardSlot slot, int index, QXBattleCard.MoveOption how)
    {
        card.Index = index;
        card.SetSlot(slot, how);
        return card;
    }
}
