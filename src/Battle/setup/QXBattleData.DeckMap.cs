namespace Quorvex.Battle;

public partial class QXBattleData
{
    /// <summary>Deals the decks, and finds race cards and cores, of every player. Training battles deal without dice.</summary>
    public void ResetDeckMap(BattleContent content, KSRandom? random)
    {
        for (var seat = 0; seat < PlayerCount; seat++)
        {
            var player = Players[seat];
            player.DeckMap.Clear();
            Deal(player, random);
            SetRace(content, player);
        }
    }

    public Card? FindCard(int seat, int cardId) => Players[seat].DeckMap.GetValueOrDefault(cardId);

    /// <summary>How an action names that card of the player's deck.</summary>
    public KSLSAction.Card ToActionCard(int seat, int cardId)
    {
        if (cardId == 0) return default;
        var deck = Players[seat].DeckCards;
        for (byte i = 0; i < deck.Count; i++)
            if (deck[i].CardID == cardId) return new(SP: false, i);
            else if (deck[i].SPCard?.CardID == cardId) return new(SP: true, i);
        throw new ArgumentException($"CardID {cardId} not exists in Player:{seat}'s Deck", nameof(cardId));
    }

    /// <summary>The deck card that an action names, or none: actions come from peers.</summary>
    public Card? GetCardWithAction(int seat, KSLSAction.Card card)
    {
        var deck = Players[seat].DeckCards;
        if (card.Index >= deck.Count) return null;
        return card.SP ? deck[card.Index].SPCard : deck[card.Index];
    }

    // The order and number of draws are shared by all clients, so also the seed that nobody reads is drawn.
    private static void Deal(Player player, KSRandom? random)
    {
        player.DeckRandomSeed = random?.Next() ?? 0;
        foreach (var card in player.DeckCards)
            Mapping(player, card);
        var hand = player.DeckCards.ToArray();
        for (var i = 0; i < hand.Length && random is not null; i++)
        {
            var j = random.Range(i, hand.Length);
            (hand[i], hand[j]) = (hand[j], hand[i]);
        }
        player.HandCards = hand;
    }

    private void SetRace(BattleContent content, Player player)
    {
        player.RaceData = content.Races.FirstOrDefault(race => race.Race == player.Race);
        (player.RaceCard, player.CoreCard) = (null, [null, null, null]);
        if (player.RaceData is not { } race) return;
        player.RaceCard = Create(race.RaceSkill);

        var ally = Is2v2 ? Players[player.PlayerID.Partner.Index] : null;
        if (content.CoreLayout(race.LocationID(ally?.Race)) is not { Cores: var cores }) return; // told when the cores are placed
        var isDevilPair = player.Race == KSGlobalEnum.RACE_TYPE.DEVIL && ally?.Race == KSGlobalEnum.RACE_TYPE.DEVIL;
        var first = Create(cores[0].CardID);
        var second = isDevilPair ? null : cores[1].CardID == cores[0].CardID ? first : Create(cores[1].CardID);
        var third = cores[2].CardID == cores[0].CardID ? first : cores[2].CardID == cores[1].CardID ? second : Create(cores[2].CardID);
        player.CoreCard = [first, second, third];

        Card? Create(int id)
        {
            var card = Card.Create(content, id, player.Level, isSPActive: true);
            if (card is not null) Mapping(player, card);
            return card;
        }
    }

    /// <summary>A number that is there already keeps its card.</summary>
    private static void Mapping(Player player, Card card)
    {
        if (!player.DeckMap.TryAdd(card.CardID, card)) Log.Error("[QXBattleData.Mapping] Card already exists in player");
        else if (card.SPCard is { } other) player.DeckMap.TryAdd(other.CardID, other);
    }

    public partial class Card
    {
        /// <summary>A card of that number with its other side, or none when the content lacks it.</summary>
        public static Card? Create(BattleContent content, int cardId, int level, bool isSPActive)
        {
            if (content.Card(cardId) is not { } def) return null;
            if (!isSPActive || content.Card(def.SpecialAbilityID) is not { } ability) return new(def, level);
            // An ability that is always on takes the card's place; the other kind is a side to turn to.
            if (def.SpecialAbilityType == 0) return new(ability, level) { Passive = true };
            var card = new Card(def, level);
            card.SPCard = new(ability, level) { Intiative = true, SPCard = card };
            return card;
        }
    }
}
