using System.Globalization;

namespace Quorvex.Battle;

/// <summary>
/// Makes players of the names of their decks: the number of an opponent record, or "random:RACE".
/// </summary>
public sealed class Decks(BattleContent content)
{
    private const string RandomDeck = "random:";

    // Cards of all rarities are equally strong this far below their highest levels: tournaments play there.
    private const int BelowHighestLevel = 4, PlayerLevel = 9;

    private readonly HashSet<int> sides = [.. content.Cards.Values.Select(card => card.SpecialAbilityID)];

    /// <summary>How the opponents with whole decks play, the weakest first. Those of the tutorial have fewer cards.</summary>
    public NpcSettings[] Levels { get; } =
    [
        .. content.TrainingAIs.Where(ai => ai.Card8 != 0).Select(NpcSettings.Of).Distinct().OrderBy(level => level.MaxAILevel),
    ];

    /// <summary>How the best of them plays.</summary>
    public NpcSettings Strongest => Levels.LastOrDefault(NpcSettings.Default);

    public static bool IsRace(string name, out KSGlobalEnum.RACE_TYPE race) =>
        Enum.TryParse(name, ignoreCase: true, out race) && race < KSGlobalEnum.RACE_TYPE.MAX;

    /// <summary>A player for the deck of that name; the seed chooses what is random in it.</summary>
    /// <exception cref="UnknownDeckException"/>
    public (QXNetPlayerData Player, NpcSettings Settings) Read(string deck, int seed, NpcSettings? settings)
    {
        if (deck.StartsWith(RandomDeck, StringComparison.Ordinal))
            return IsRace(deck[RandomDeck.Length..], out var race)
                ? (Random(race, new(seed)), settings ?? Strongest)
                : throw new UnknownDeckException($"there is no race {deck[RandomDeck.Length..]}");
        var opponent = int.TryParse(deck, CultureInfo.InvariantCulture, out var id)
            ? content.TrainingAIs.FirstOrDefault(record => record.SerialNumber == id) : null;
        return opponent is null ? throw new UnknownDeckException($"there is no deck {deck}")
            : (QXBattleData.VirtualPlayer(opponent, deck), settings ?? new(opponent.MinAILevel, opponent.MaxAILevel));
    }

    /// <summary>Eight different cards that the race may play, all of the levels that tournaments give.</summary>
    public QXNetPlayerData Random(KSGlobalEnum.RACE_TYPE race, KSRandom random)
    {
        var cards = Playable(race).ToList();
        while (cards.Count > KSGlobalDefine.MAX_DECK_CARDS)
            cards.RemoveAt(random.Next(cards.Count));
        return new()
        {
            Name = race.ToString(),
            Level = PlayerLevel,
            Race = race,
            Deck = [.. cards.Select(card => new QXNetCardData(card.ID, Math.Max(1, card.MaxLV - BelowHighestLevel), true))],
        };
    }

    /// <summary>Other sides of cards, race cards, cores and the guardian's spell are in no deck.</summary>
    public bool CanHold(CardDef card) =>
        card.Type is KSGlobalEnum.CARD_TYPE.BUILDING or KSGlobalEnum.CARD_TYPE.ARMY or KSGlobalEnum.CARD_TYPE.COMMON_SKILL
        && card.ID != KSGuardianCastAction.GUARDIAN_CAST_ID && !sides.Contains(card.ID);

    /// <summary>All cards for decks of a race.</summary>
    public IEnumerable<CardDef> Playable(KSGlobalEnum.RACE_TYPE race) => content.Cards.Values.Where(card =>
        CanHold(card) && KSGlobalEnum.IsCardForRace(race, (KSGlobalEnum.CARD_RACE)card.Record.Race));
}

/// <summary>Somebody named a deck that does not exist.</summary>
public sealed class UnknownDeckException(string message) : Exception(message);
