using Card = Quorvex.Battle.QXBattleData.Card;

namespace Quorvex.Battle;

/// <summary>Chooses cards of players' hands and decks.</summary>
public sealed class KSSkillCardScope : KSSkillScope
{
    internal enum CARDS { RACE_CARD, ALL, SPELLS, ARMIES, BUILDINGS, HAND_BOTH_SIDES, HAND }

    private TARGET_SIDE_TYPE m_TargetSide => (TARGET_SIDE_TYPE)Def.ScopeCond1.Int;
    private CARDS m_CardType => (CARDS)Def.ScopeCond2.Int;
    private bool ChoosesAtRandom => Def.ScopeCond3.Int == 1;
    private int m_Count => Def.ScopeCond4.Int;

    /// <summary>The slots of the cards chosen in hands, as seat and slot.</summary>
    public List<(int Seat, int Slot)> BattleCardList { get; } = [];

    /// <summary>The cards chosen, and those of which the special side was chosen.</summary>
    public List<Card> CardList { get; } = [];
    public List<Card> CardSpecialAbilityList { get; } = [];

    internal override bool DoScope()
    {
        BattleCardList.Clear();
        CardList.Clear();
        CardSpecialAbilityList.Clear();
        var seats = TargetSeats.Of(skill, m_TargetSide);
        for (var i = 0; i < seats.Count; i++)
            DoCollectionCard(seats[i].Index);
        if (m_CardType != CARDS.RACE_CARD && ChoosesAtRandom) DoSelectType();
        return true;
    }

    private void DoCollectionCard(int seat)
    {
        var cards = Sim.Cards.GetPlayerCards(seat);
        if (m_CardType == CARDS.RACE_CARD)
        {
            if (cards.RaceCard is not { } race) return;
            BattleCardList.Add((seat, QXBattleCardSystem.RACE_CARD_INDEX));
            CardList.Add(race.Card);
            return;
        }
        for (var slot = 0; slot < cards.HandCards.Length; slot++)
            if (cards.HandCards[slot] is { } card && DoCardType(card, isInHand: true))
                BattleCardList.Add((seat, slot));
        foreach (var card in cards.DeckCards)
            DoCardType(card, isInHand: false);
    }

    private bool DoCardType(Card card, bool isInHand)
    {
        var (ordinary, special) = m_CardType switch
        {
            CARDS.ALL => (true, card.SPCard is not null),
            CARDS.SPELLS => Sides(KSGlobalEnum.CARD_TYPE.COMMON_SKILL),
            CARDS.ARMIES => Sides(KSGlobalEnum.CARD_TYPE.ARMY),
            CARDS.BUILDINGS => Sides(KSGlobalEnum.CARD_TYPE.BUILDING),
            CARDS.HAND_BOTH_SIDES => (isInHand, isInHand && card.SPCard is not null),
            CARDS.HAND => (isInHand, false),
            _ => (false, false),
        };
        if (ordinary) CardList.Add(card);
        if (special) CardSpecialAbilityList.Add(card);
        return ordinary || special;

        (bool, bool) Sides(KSGlobalEnum.CARD_TYPE type) => (card.Def.Type == type, card.SPCard?.Def.Type == type);
    }

    // The numbers kept of the two lists follow from one draw, each list by the other's share.
    private void DoSelectType()
    {
        Sim.Data.Shuffle(CardList);
        Sim.Data.Shuffle(CardSpecialAbilityList);
        if (m_Count >= CardList.Count + CardSpecialAbilityList.Count) return;
        var ordinary = Sim.Data.Random.Range(0, Math.Min(m_Count, CardSpecialAbilityList.Count) + 1);
        Keep(CardList, ordinary);
        Keep(CardSpecialAbilityList, m_Count - ordinary);
    }

    private static void Keep(List<Card> cards, int count)
    {
        count = Math.Clamp(count, 0, cards.Count);
        cards.RemoveRange(count, cards.Count - count);
    }
}
