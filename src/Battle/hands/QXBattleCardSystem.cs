using Card = Quorvex.Battle.QXBattleData.Card;

namespace Quorvex.Battle;

/// <summary>The hands of all seats. Cards move only when an action runs, for every seat alike.</summary>
public sealed class QXBattleCardSystem
{
    /// <summary>The numbers of slots: 0 to 3 are the hand.</summary>
    public const int MAX_MAIN_CARD = 4;
    public const int RACE_CARD_INDEX = 4;
    public const int AMBUSH_CARD_INDEX = 5;
    public const int INVALID_CARD_INDEX = 6;

    private readonly BattleSim sim;
    private readonly PlayerBattleCards[] players;

    internal QXBattleCardSystem(BattleSim sim)
    {
        this.sim = sim;
        players = new PlayerBattleCards[sim.Data.PlayerCount];
        for (var seat = 0; seat < players.Length; seat++)
            players[seat] = new();
    }

    public PlayerBattleCards GetPlayerCards(int seat) => players[seat];

    /// <summary>Deals the opening hands. A short deck leaves slots empty.</summary>
    internal void DrawAllCard()
    {
        for (var seat = 0; seat < players.Length; seat++)
        {
            var (player, cards) = (sim.Data.Players[seat], players[seat]);
            foreach (var card in player.HandCards)
                cards.DeckCards.Enqueue(card);
            for (var slot = 0; slot < MAX_MAIN_CARD; slot++)
                cards.HandCards[slot] = Draw(cards);
            cards.NextCard = Draw(cards);
            if (player.RaceCard is { } race) cards.RaceCard = new(sim, race);
            sim.View.Dealt(seat);
        }
    }

    /// <summary>A frame of the race cards' cool-downs.</summary>
    internal void DoGameTurn()
    {
        foreach (var player in players)
            player.RaceCard?.DoGameTurn();
    }

    /// <summary>The card of a slot was played: it is paid and goes back to the deck, and the next one takes its place.</summary>
    internal void DropCardSuccess(int seat, int slot)
    {
        var cards = players[seat];
        var card = cards[slot];
        if (slot == AMBUSH_CARD_INDEX && card is null)
            sim.LogError($"QXBattleCardSystem DropCardSuccess m_AmbushCard.Card is null, playerIdx[{seat}]");
        if (card is null) return;
        sim.View.CardPlayed(seat, slot, card);
        Deselect(seat, slot);
        switch (slot)
        {
            case RACE_CARD_INDEX:
                card.Reset();
                // The human one waits for the card that it sets aside.
                if (sim.Data.Players[seat].Race != KSGlobalEnum.RACE_TYPE.HUMAN) cards.RaceCard!.StartCooldown();
                break;
            case AMBUSH_CARD_INDEX:
                card.Reset();
                cards.DeckCards.Enqueue(card);
                cards.AmbushCard = null;
                cards.RaceCard?.Card.Reset();
                cards.RaceCard?.StartCooldown();
                break;
            default:
                sim.Crystals.DoCost(seat, card);
                card.DeployCount++;
                card.Reset();
                cards.DeckCards.Enqueue(card);
                Refill(cards, slot);
                break;
        }
    }

    /// <summary>Sets a card of the hand aside for the human race card: it is paid now and costs nothing later.</summary>
    internal void DoAmbush(int seat, int cardId)
    {
        var cards = players[seat];
        var slot = Array.FindIndex(cards.HandCards, card => card?.CardID == cardId);
        if (slot < 0 || cards.AmbushCard is not null) return;
        var card = cards.HandCards[slot]!;
        sim.Crystals.DoCost(seat, card);
        card.Cost = 0;
        cards.AmbushCard = card;
        Refill(cards, slot);
        Deselect(seat, slot);
        sim.View.CardSetAside(seat, slot);
    }

    /// <summary>A player selected or turned the card of a slot.</summary>
    internal void OnUserAction(int seat, byte action, int slot)
    {
        var cards = players[seat];
        if (action == KSLSAction.SelectCard)
        {
            cards.SelectedSlot = cards[slot] is null ? INVALID_CARD_INDEX : slot;
            sim.View.CardSelected(seat, cards.SelectedSlot);
            return;
        }
        // The race card and the card set aside never turn.
        if ((uint)slot >= MAX_MAIN_CARD) return;
        cards.Turned(slot);
        Deselect(seat, slot);
        if (cards.HandCards[slot]?.SPCard is not { } other) return;
        cards.HandCards[slot] = other;
        sim.View.CardTurned(seat, slot);
    }

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        for (var seat = 0; seat < players.Length; seat++)
        {
            v.Begin("Cards", seat);
            players[seat].Visit(ref v);
            v.End();
        }
    }

    private static Card? Draw(PlayerBattleCards cards) => cards.DeckCards.TryDequeue(out var card) ? card : null;

    private static void Refill(PlayerBattleCards cards, int slot)
    {
        cards.HandCards[slot] = cards.NextCard;
        cards.NextCard = Draw(cards);
    }

    private void Deselect(int seat, int slot)
    {
        if (players[seat].SelectedSlot != slot) return;
        players[seat].SelectedSlot = INVALID_CARD_INDEX;
        sim.View.CardSelected(seat, INVALID_CARD_INDEX);
    }
}
