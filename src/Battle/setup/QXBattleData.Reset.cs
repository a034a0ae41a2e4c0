namespace Quorvex.Battle;

public partial class QXBattleData
{
    /// <summary>An offline battle against a dummy of that race.</summary>
    public void ResetSingle(BattleContent content, int seed, QXNetPlayerData localPlayer, KSGlobalEnum.RACE_TYPE opponentRace) =>
        throw new NotImplementedException("A set-up");

    /// <summary>A match or a replay, from what the server or the record says of it.</summary>
    /// <param name="playMode"><see cref="Mode.Multiple"/> or <see cref="Mode.Replay"/>.</param>
    public void Reset(
        BattleContent content, Mode playMode, int playerCount, int matchId, MatchType matchType, int randomSeed,
        QXNetPlayerDataPack players, QXBattlePlayerID view) =>
        throw new NotImplementedException("A set-up");

    /// <summary>Gives a seat a player made from an opponent record.</summary>
    public void GenerateVirtualPlayer(BattleContent content, AutoGen.TrainingAI record, string name, Player player) =>
        throw new NotImplementedException("A set-up");

    /// <summary>Deals the decks, and finds race cards and cores, of every player. Training battles deal without dice.</summary>
    public void ResetDeckMap(BattleContent content, KSRandom? random) => throw new NotImplementedException("A set-up");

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

    public partial class Card
    {
        /// <summary>A card of that number with its other side, or none when the content lacks it.</summary>
        public static Card? Create(BattleContent content, int cardId, int level, bool isSPActive) =>
            throw new NotImplementedException("A set-up");
    }
}
