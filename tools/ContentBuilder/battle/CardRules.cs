/*
 * Cross-checks the cards of a battle against units, skills, figures, upgrade rows, arenas,
 * combinations and the decks of computer opponents. One call of Check runs it all: first card by
 * card, then the rules that span many cards. Nothing is returned or changed; findings go to the
 * shared mistake list, placed at the record or field concerned, and checking goes on after each.
 */
using Quorvex.Battle;

namespace Quorvex.Content;

/// <summary>What must hold between cards and all that decks, upgrades, arenas and pictures make of them.</summary>
internal sealed class CardRules(RecordSet records, BattleContent battle, FigureLibrary? figures, MistakeList mistakes)
{
    // A blow that is seen this share of the clip too early or too late looks wrong.
    private const float VisibleDelay = 0.05f;

    /// <summary>
    /// Read once at construction, so the default GameConfig must already be in the store; a missing
    /// one only shows when levels are checked.
    /// </summary>
    private readonly AutoGen.GameConfig config = records.Store.getDefaultCoreObject<AutoGen.GameConfig>()!;
    private readonly Decks decks = new(battle);

    public void Check()
    {
        foreach (var card in battle.Cards.Values)
        {
            CheckCall(card);
            CheckPicture(card);
            // Only the first upgrade ID is used, as the start of a run of rows; a card with an
            // empty list has no levels to check.
            if (card.Record.MinEvolutionID is [var first, ..]) CheckLevels(card, first.ID);
        }
        CheckArenas();
        CheckCombinations();
        foreach (var opponent in battle.TrainingAIs)
            CheckOpponent(opponent);
    }

    private void CheckCall(CardDef card)
    {
        var isUnit = card.Type is KSGlobalEnum.CARD_TYPE.CORE or KSGlobalEnum.CARD_TYPE.BUILDING or KSGlobalEnum.CARD_TYPE.ARMY;
        // Units and skills are looked up separately, so the card's type decides which of the two
        // must know CallID.
        if (isUnit ? battle.Unit(card.CallID) is null : battle.Skill(card.CallID) is null)
            Mistake(card, nameof(card.CallID), $"a card of the type {card.Type} calls a {(isUnit ? "Unit" : "Skill")}");
    }

    private void CheckPicture(CardDef card)
    {
        var icon = card.Record.Icon;
        if (icon == "") Mistake(card, nameof(card.Record.Icon), "name a figure, or a drawing as \"cards/ember-rain\", for the card's picture");
        // An empty icon is reported already, a drawing is no figure, and without a figure library
        // there is nothing to compare with.
        if (icon == "" || CardPresentations.IsDrawing(icon) || figures is null) return;
        // Both hits are shares of the attack clip: a HitTime of 0.4 in a clip of 1.0 gives 0.40,
        // and a figure striking at 0.50 is 0.10 away, more than VisibleDelay. The test for a clip
        // longer than zero must stay before the division.
        if (figures.All.FirstOrDefault(candidate => candidate.Name == icon) is not { } figure)
            Mistake(card, nameof(card.Record.Icon), $"there is no figure \"{icon}\"{Likeness.Hint(icon, figures.All.Select(candidate => candidate.Name))}");
        else if (battle.Unit(card.CallID)?.Template is { } template && figure.Attack.Hit > 0
            && template.States.FirstOrDefault(state => state.ID == "PERFORM_ATTACK") is { } attack && attack.ClipLength > FInt32.Zero
            && (template.HitTime / attack.ClipLength).ToFloat() is var hit && MathF.Abs(hit - figure.Attack.Hit) > VisibleDelay)
            Mistake(card, nameof(card.CallID),
                $"the unit hits at {hit:0.00} of its attack, but {icon} strikes at {figure.Attack.Hit:0.00}: change hit or clip in {BattleFiles.UnitsFile}");
    }

    /// <summary>The game counts rows of upgrades: they must follow each other, and end where the levels end.</summary>
    private void CheckLevels(CardDef card, int first)
    {
        var highest = config.MaxLV((KSGlobalEnum.CARD_RARITY)card.Record.Rarity);
        if (card.MaxLV != highest) Mistake(card, nameof(card.MaxLV), $"cards of this rarity have {highest} levels");
        // With first 100 and highest 3, rows 100 and 101 must hold levels 1 and 2. A missing row
        // compares as null and is reported too.
        for (var level = 1; level < highest; level++)
            if (records.Store.getCoreObject<AutoGen.CardEvolution>(first + level - 1)?.Level != level)
                Mistake(card, nameof(card.Record.MinEvolutionID), $"CardEvolution {first + level - 1} should be the upgrade from level {level}");
        // The row right after the run, 102 in that example, must not exist.
        if (records.Find(new("CardEvolution", first + highest - 1)) is { } beyond)
            mistakes.Add(beyond.Place, $"leave this number free: the game would offer {card} an upgrade beyond its highest level");
    }

    /// <summary>Each card that can be in a deck is found in one arena; limited ones are made and found in none.</summary>
    private void CheckArenas()
    {
        var arenas = records.Store.getStaticCoreObjects<AutoGen.ArenaConfig>().ToList();
        if (arenas.Count == 0) return;
        // The position of a list gives its rarity, from 1 for Normal to 4 for Legendary, so the
        // order of the four matters. The lookup keeps duplicates: a card listed twice yields two
        // places and fails the test for exactly one.
        var places = arenas.SelectMany(arena => new[] { arena.Normal, arena.Rare, arena.Epic, arena.Legendary }
            .SelectMany((cards, rarity) => (cards ?? []).Select(card => (Card: card.ID, Rarity: rarity + 1)))).ToLookup(place => place.Card, place => place.Rarity);
        var limited = records.Store.getStaticCoreObjects<AutoGen.Limit>().Select(limit => CoreID.FromCombined(limit.Target)).ToHashSet();
        foreach (var card in battle.Cards.Values.Where(decks.CanHold))
            if (limited.Contains(card.Record.ID))
            {
                if (places.Contains(card.ID)) Mistake(card, nameof(card.Record.Name), "a limited card stands in no arena");
            }
            else if (places[card.ID].ToList() is not [var rarity] || rarity != card.Record.Rarity)
                Mistake(card, nameof(card.Record.Name), "the card must stand in one arena, in the list of its rarity");
        // Equal trophies are reported as well, since each arena must ask for more than the one
        // before.
        for (var i = 1; i < arenas.Count; i++)
            if (arenas[i].Trophy <= arenas[i - 1].Trophy)
                mistakes.Add(records.Find(arenas[i].ID)!.PlaceOf(nameof(AutoGen.ArenaConfig.Trophy)), "arenas stand in the order of their trophies");
    }

    /// <summary>Somebody must be able to play both.</summary>
    private void CheckCombinations()
    {
        foreach (var combination in CardCombination.All(records, mistakes.Add))
            if (!Enum.GetValues<KSGlobalEnum.RACE_TYPE>().Any(race => IsFor(race, combination.First) && IsFor(race, combination.Second)))
                mistakes.Add(combination.Text.Place, "no race has both cards");

        bool IsFor(KSGlobalEnum.RACE_TYPE race, RecordDraft card) =>
            KSGlobalEnum.IsCardForRace(race, (KSGlobalEnum.CARD_RACE)records.Store.getCoreObject<AutoGen.Card>(card.ID)!.Race);
    }

    private void CheckOpponent(AutoGen.TrainingAI opponent)
    {
        var draft = records.Find(opponent.ID)!;
        // Both ends of the range count, and one rule inside it is enough.
        if (!battle.Computer.Strategies.Values.Any(rule => rule.AILevel >= opponent.MinAILevel && rule.AILevel <= opponent.MaxAILevel))
            mistakes.Add(draft.PlaceOf(nameof(opponent.MinAILevel)), "no rule for computers lies in this range: the opponent would only stand there");
        int[] deck = [opponent.Card1, opponent.Card2, opponent.Card3, opponent.Card4, opponent.Card5, opponent.Card6, opponent.Card7, opponent.Card8];
        // Slot i is reported at field Card1 to Card8, so the array must keep the order of the
        // fields. An ID that is no card of the battle is passed over here.
        for (var i = 0; i < deck.Length; i++)
            if (battle.Card(deck[i]) is { } card
                && !(decks.CanHold(card) && KSGlobalEnum.IsCardForRace((KSGlobalEnum.RACE_TYPE)opponent.Race, (KSGlobalEnum.CARD_RACE)card.Record.Race)))
                mistakes.Add(draft.PlaceOf($"Card{i + 1}"), $"{card} cannot be in a deck of this race");
    }

    /// <summary>
    /// The card's record must have a draft, as its place is taken without a null check.
    /// </summary>
    private void Mistake(CardDef card, string field, string text) => mistakes.Add(records.Find(card.Record.ID)!.PlaceOf(field), text);
}
