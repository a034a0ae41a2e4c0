using Card = Quorvex.Battle.QXBattleData.Card;

namespace Quorvex.Battle;

/// <summary>The cards of one seat: hand, next, set aside, race card, and the rest waiting in a queue.</summary>
public sealed class PlayerBattleCards
{
    private readonly int[] serials = new int[QXBattleCardSystem.INVALID_CARD_INDEX];
    private readonly int[] turns = new int[QXBattleCardSystem.MAX_MAIN_CARD];

    /// <summary>Slots 0 to 3; one may be empty.</summary>
    public Card?[] HandCards { get; } = new Card?[QXBattleCardSystem.MAX_MAIN_CARD];
    public Card? NextCard { get; internal set; }

    /// <summary>Paid and set aside for an ambush. The race card is away until it is played.</summary>
    public Card? AmbushCard { get; internal set; }
    public QXRaceCard? RaceCard { get; internal set; }
    public int SelectedSlot { get; internal set; } = QXBattleCardSystem.INVALID_CARD_INDEX;
    internal Queue<Card> DeckCards { get; } = new();

    public Card? this[int slot] => slot switch
    {
        >= 0 and < QXBattleCardSystem.MAX_MAIN_CARD => HandCards[slot],
        QXBattleCardSystem.RACE_CARD_INDEX => RaceCard?.Card,
        QXBattleCardSystem.AMBUSH_CARD_INDEX => AmbushCard,
        _ => null,
    };

    /// <summary>
    /// Grows whenever an action that plays the slot's card has run, whatever came of it: reservations and marks hold
    /// while the serial they were made under does.
    /// </summary>
    public int Serial(int slot) => serials[slot];

    /// <summary>The same for actions that turn the card of a hand slot.</summary>
    public int Turns(int slot) => turns[slot];

    internal void Played(int slot)
    {
        if (slot < serials.Length) serials[slot]++;
    }

    internal void Turned(int slot) => turns[slot]++;

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        for (var slot = 0; slot < serials.Length; slot++)
        {
            v.Value("slot", this[slot]?.CardID ?? 0);
            v.Value("serial", serials[slot]);
        }
        v.Values("turns", turns);
        v.Value(nameof(NextCard), NextCard?.CardID ?? 0);
        v.Value(nameof(SelectedSlot), SelectedSlot);
        foreach (var card in DeckCards)
            v.Value(nameof(DeckCards), card.CardID);
        RaceCard?.Visit(ref v);
    }
}
