using Quorvex.Battle;
using Card = Quorvex.Battle.QXBattleData.Card;

namespace Quorvex.Game;

/// <summary>All hands and crystals that are shown, and what the field shows of the viewer's dragged card.</summary>
public sealed class BattleHands : IBattleView
{
    private readonly QXBattleHUD hud;
    private readonly BattleSim sim;
    private readonly PlayerHand?[] hands;
    private readonly PlayerControl[] controls;
    private bool areFull, isPartnerAway;

    /// <param name="pairs">Draws the rings on the field.</param>
    /// <param name="field">Holds what stands there.</param>
    public BattleHands(QXBattleHUD hud, BattleSim sim, IReadOnlyList<PlayerControl> controls, KSTwoPairsManager pairs, Node field)
    {
        (this.hud, this.sim, this.controls) = (hud, sim, [.. controls]);
        hands = new PlayerHand?[controls.Count];
        Hints = new(hud, controls[sim.Data.MainID.Index], pairs, field);
    }

    /// <summary>Before the match: lays the cards on the table, in each frame those of one player.</summary>
    public IEnumerator LayOut()
    {
        for (var seat = 0; seat < hands.Length; seat++)
        {
            var (id, type) = (controls[seat].Seat, ShowTypeOf(controls[seat].Seat));
            if (hud.GetCrystalSet(id) is { } crystals)
                crystals.Node.Active = type != CardShowType.INVISIBLE;
            if (type == CardShowType.INVISIBLE || hud.GetCardSlotSet(id) is not { } slots)
                continue;
            hands[seat] = new(hud, Hints, controls[seat], slots, type);
            yield return null;
        }
    }

    /// <summary>What the field shows while a card is dragged.</summary>
    internal DeployHints Hints { get; }

    /// <summary>The viewer's chosen card.</summary>
    public QXBattleCard? selectedCard => Own is { IsControllable: true } own ? own.SelectedCard : null;

    /// <summary>The match is over: the field shows nothing of a chosen card any more.</summary>
    public void PutDown()
    {
        selectedCard?.DiscardDragComplete();
        Hints.Show(null);
    }

    /// <summary>A player lost the connection, or is back. The card that he was about to play goes with him.</summary>
    public void SetAway(QXBattlePlayerID player, bool isAway)
    {
        if (!IsPartner(player.Index)) return;
        isPartnerAway = isAway;
        if (isAway) Hints.HidePartner();
    }

    /// <summary>A card by its place, for the tutorial; null when there is none or it is not shown.</summary>
    public QXBattleCard? GetCardWithIndex(int seat, int slot) => hands[seat]?[slot];

    public QXBattleCard? FindHandCard(int seat, int cardId)
    {
        for (var slot = 0; slot < QXBattleCardSystem.MAX_MAIN_CARD; slot++)
            if (hands[seat]?[slot] is { } card && card.CardID == cardId)
                return card;
        return null;
    }

    /// <summary>Before the match: all cards that will be shown, one after another.</summary>
    public IEnumerable<UiNode> ShowDecks() => hands.OfType<PlayerHand>().SelectMany(hand => hand.ShowDeck());

    /// <summary>Brings hands and crystals in line with the battle, before each picture.</summary>
    public void Refresh()
    {
        foreach (var hand in hands)
            hand?.Follow();
        Hints.Show(selectedCard);
        foreach (var control in controls)
            if (hud.GetCrystalSet(control.Seat) is { Node.Active: true } bar)
                bar.Refresh(control.CrystalsExact, sim.Crystals.CurrCost(control.Seat.Index) >= sim.Crystals.MaxCost);
        var full = sim.Crystals.CurrCost(sim.Data.MainID.Index) >= sim.Crystals.MaxCost;
        if (full == areFull || Own is not { IsControllable: true } own)
            return;
        areFull = full;
        own.Shake(full);
    }

    void IBattleView.Rebuild(BattleSim s)
    {
        foreach (var hand in hands)
        {
            hand?.Follow();
            hand?.MoveAllToOrigin();
        }
        foreach (var player in s.Data.Players.Take(s.Data.PlayerCount))
            foreach (var card in player.DeckCards)
            {
                if (card.DeployCount > 0) hud.DeployCard(player.PlayerID, card);
                if (card.SPCard is { DeployCount: > 0 } other) hud.DeployCard(player.PlayerID, other);
            }
    }

    void IBattleView.Dealt(int seat) => hands[seat]?.Deal();

    void IBattleView.CardPlayed(int seat, int slot, Card c)
    {
        hands[seat]?.Played(slot);
        // Spectators see the deck.
        if (slot != QXBattleCardSystem.RACE_CARD_INDEX)
            hud.DeployCard(new(seat), c);
    }

    void IBattleView.CardSetAside(int seat, int slot) => hands[seat]?.SetAside(slot);

    /// <summary>The viewer's own turn was shown when he made it.</summary>
    void IBattleView.CardTurned(int seat, int slot)
    {
        if (hands[seat] is { IsControllable: false } hand)
            hand[slot]?.DoTurn();
    }

    void IBattleView.CostsChanged(int seat) => hands[seat]?.RefreshCosts();

    void IBattleView.HintAt(int seat, int slot, Byte2 cell)
    {
        if (!isPartnerAway && IsPartner(seat) && sim.Cards.GetPlayerCards(seat)[slot] is { } card)
            Hints.ShowPartner(card, sim.Grid.GridToFPoint(cell).ToVector3());
    }

    void IBattleView.HintGone(int seat, int slot)
    {
        if (IsPartner(seat))
            Hints.HidePartner();
    }

    private PlayerHand? Own => hands[sim.Data.MainID.Index];

    private bool IsPartner(int seat) =>
        sim.Data is { IsReplay: false, IsWatch: false, MainID: var own } && new QXBattlePlayerID(seat) is var id && id.Side == own.Side && id != own;

    /// <summary>Players see their own hand, replays all, spectators none. A computer's choice of cards would only flicker.</summary>
    private CardShowType ShowTypeOf(QXBattlePlayerID seat) =>
        sim.Data.IsReplay ? CardShowType.OPEN
        : sim.Data.IsWatch || seat != sim.Data.MainID ? CardShowType.INVISIBLE
        : QXBattleData.Instance.StandIn is null ? CardShowType.OPEN_CONTROLLABLE : CardShowType.OPEN;
}
