/*
 * Checks that each chest can give what its record promises, from the cards and materials that its
 * arena and the ones below unlock. Check runs cards, chips and materials in that order, and looks
 * at the extends only when all three return true. Fail and Warn both return false: returned, they
 * end a check; called as a plain statement, they let it go on. Counts are read into a Range, and
 * Unlocked gathers the IDs that a chest can draw from. The extends go through Content, which reads
 * an ID and a count, and Letter, which finds the rarity.
 */
using System.Text.Json;
using static Quorvex.KSChestConfigDataCenter;

namespace Quorvex.Content;

/// <summary>Checks what chests promise against what their arenas unlock.</summary>
internal sealed class KSChestTools(RowReader rows)
{
    // Rarities as chests write them. Materials have three sizes.
    private const string CardLetters = "NREL", MaterialLetters = "SMLL";

    // A chest is opened card by card, and the screen has places for so many.
    private const int MostKinds = 7;

    /// <summary>
    /// Max throws on an empty list, so this class may only be created when there is at least one
    /// arena.
    /// </summary>
    private readonly int highestArena = rows.Arenas.Max(arena => arena.Arena);

    public void Check()
    {
        // Chests for arenas above the highest one are left out. For the rest the first check that
        // returns false ends the chest, so later mistakes show only after the earlier ones are
        // gone.
        foreach (var chest in rows.All<AutoGen.ChestConfig>().Where(chest => chest.Arena <= highestArena))
            if (CheckCards(chest) && CheckChips(chest) && CheckMaterials(chest)) CheckExtends(chest);
    }

    private bool CheckCards(AutoGen.ChestConfig chest)
    {
        var (rare, epic, legendary) = (Rare(chest), Epic(chest), Legendary(chest));
        foreach (var (letter, name) in RaritiesOf(chest))
            if (!Cards(chest, letter).Any())
                return Warn(chest, nameof(chest.Arena),
                    $"[Chest::_Check] card rarity {name} not unlocked in arena, id:{chest.ID}, arena:{chest.Arena}");

        // The total must cover the worst case: one normal card, if there are any, and the greatest
        // count of each other rarity. With rare up to 3, epic up to 2 and legendary 1, a normal
        // chest needs at least 7; a total of 6 leaves -1 and fails.
        if (chest.Total - (chest.Normal ? 1 : 0) - rare.Greatest - epic.Greatest - legendary.Greatest < 0)
            return Fail(chest, nameof(chest.Total), $"[Chest::_Chest] card total not enough, id:{chest.ID}");
        // One kind for each rarity that can come out, plus the most extra kinds. Four rarities
        // with up to 3 extra make 7 and pass; up to 4 extra make 8 and fail.
        var kinds = RaritiesOf(chest).Count() + Range.Read(chest, chest.ExtraCardKindProb).Greatest;
        if (chest.ExtraCardKindProb != "" && kinds > MostKinds)
            return Fail(chest, nameof(chest.ExtraCardKindProb),
                $"[Chest::_Chest] card kind over than client settings(7), id:{chest.ID}, extra:{chest.ExtraCardKindProb}");

        // A second kind of a rarity needs at least two cards of it, so a rare count of at most 1
        // can't have an extra. Normal cards have no count of their own and are only tested for
        // being unlocked. Mistakes here don't end the chest: the method still returns true.
        foreach (var extra in Members(chest, chest.ExtraCardRarityProb))
        {
            var (name, count) = extra.Name switch
            {
                "R" => ("rare", rare),
                "E" => ("epic", epic),
                "L" => ("legendary", legendary),
                _ => ("", default),
            };
            if (name != "" && count.Greatest <= 1)
                Fail(chest, nameof(chest.ExtraCardRarityProb),
                    $"[Chest::_Chest] not enough {name} for extra card, id:{chest.ID}, extra:{chest.ExtraCardRarityProb}");
            else if (extra.Name.Length != 1 || !Cards(chest, extra.Name[0]).Any())
                Fail(chest, nameof(chest.ExtraCardRarityProb),
                    $"[Chest::_Chest] not enough rare for extra card, id:{chest.ID}, extra:{chest.ExtraCardRarityProb}, rarity:{extra.Name}");
        }
        return true;
    }

    private bool CheckChips(AutoGen.ChestConfig chest)
    {
        // Without a chance for chips their number is never looked at, so a leftover ChipNum does
        // no harm.
        if (chest.ChipProb <= 0) return true;
        if (chest.ChipNum == "")
            return Fail(chest, nameof(chest.ChipProb), $"[Chest::_Chest] chip prob has value, but number no value, id:{chest.ID}");
        // The result of Warn is dropped on purpose of the flow: the chest goes on to its materials
        // and extends.
        if (!Cards(chest, 'L').Any())
            Warn(chest, nameof(chest.ChipProb), $"[Chest::_Chest] chip (legendary rarity) not unlocked in arena, id:{chest.ID}");
        return true;
    }

    private bool CheckMaterials(AutoGen.ChestConfig chest)
    {
        if (chest.MaterialKindProb == "") return true;
        // The kind chance needs both other texts. When both are empty, the message names only the
        // rarity chance.
        if (chest.MaterialRarityProb == "" || chest.MaterialNum == "")
            return Fail(chest, nameof(chest.MaterialKindProb), "[Chest::_Chest] material kind prob has value, but material "
                + $"{(chest.MaterialRarityProb == "" ? "rarity prob" : "number")} no value, id:{chest.ID}");
        // Each size is told only its first mistake: not unlocked, then no number, then a number in
        // the wrong form. MaterialCount gives null for the last two alike, so the search by name
        // must come before it to tell them apart. The length is tested before Name[0], which would
        // throw on an empty name.
        foreach (var size in Members(chest, chest.MaterialRarityProb))
            if (size.Name.Length != 1 || !Materials(chest, size.Name[0]).Any())
                Fail(chest, nameof(chest.MaterialRarityProb), $"[Chest::_Chest] material rarity not unlocked in arena, id:{chest.ID}");
            else if (!Members(chest, chest.MaterialNum).Any(number => number.Name == size.Name))
                Fail(chest, nameof(chest.MaterialNum),
                    $"[Chest::_Chest] material rarity has value, but material number no value, id:{chest.ID}");
            else if (MaterialCount(chest, size.Name[0]) is null)
                Fail(chest, nameof(chest.MaterialNum),
                    $"[Chest::_Chest] material rarity has value, and material number has value, but format error, id:{chest.ID}");
        return true;
    }

    private void CheckExtends(AutoGen.ChestConfig chest)
    {
        // JSON may repeat a name, and ToDictionary would throw on that; DistinctBy keeps the first
        // entry.
        var extends = Members(chest, chest.Extends).DistinctBy(entry => entry.Name).ToDictionary(entry => entry.Name, entry => entry.Value);
        // The chain stops at the first entry that is wrong, so a chest is told of one failing
        // entry at a time. An ID that is merely locked gives a warning inside Letter, which still
        // returns a letter, and the chain goes on.
        _ = IsRight(EXTENDS_FORCED, card => Letter(chest, new(AutoGen.Card.Category, Number(card))) is not null)
            && IsRight(EXTENDS_MUST, must => CheckMust(chest, must))
            && IsRight(EXTENDS_MULTIPLE, entry => Content(chest, entry, "multiple") is { } content && Letter(chest, content.ID) is not null)
            && IsRight(EXTENDS_RACE, race => CheckRace(chest, Number(race)))
            && IsRight(EXTENDS_CHIP, chip => CheckChip(chest, chip))
            && IsRight(EXTENDS_ZODIAC_ACTIVITY, entry => CheckZodiac(chest, entry, "activity"))
            && IsRight(EXTENDS_ZODIAC_RANDOM, entry => CheckZodiac(chest, entry, "random"));

        // A key that the chest doesn't have counts as right, which lets the chain reach the next
        // one.
        bool IsRight(string key, Func<JsonElement, bool> check) => !extends.TryGetValue(key, out var entry) || check(entry);
    }

    private bool CheckMust(AutoGen.ChestConfig chest, JsonElement entry)
    {
        // Content and Letter have told the mistake already when they give null, so nothing is
        // added here.
        if (Content(chest, entry, "must") is not { } must || Letter(chest, must.ID) is not { } letter) return false;
        var isCard = must.ID.Category == AutoGen.Card.Category;
        // Normal is only a flag, so there is no range to hold the promised count against. A
        // warning is given and the check still counts as passed.
        if (isCard && letter == 'N')
        {
            Warn(chest, nameof(chest.Extends), Tell(chest, "doesn't specific number in normal rarity, must be careful"));
            return true;
        }
        // The promised count must lie in the range of its rarity or size. The arms for small and
        // medium come before the one for chips, so a small chip is first measured against the
        // small materials.
        var (name, range) = (isCard, letter) switch
        {
            (true, 'R') => ("rare", Rare(chest)),
            (true, 'E') => ("epic", Epic(chest)),
            (true, _) => ("legendary", Legendary(chest)),
            (_, 'S') => ("small", MaterialCount(chest, 'S')),
            (_, 'M') => ("medium", MaterialCount(chest, 'M')),
            _ when IsChip(must.ID) => ("legendary", Chips(chest)),
            _ => ("large", MaterialCount(chest, 'L')),
        };
        // A chip that fits its material size must fit the number of chips too. With small
        // materials of 1 to 5 and chips of 1 to 3, a promise of 4 small chips passes the first
        // test and fails this one. For large chips the range is the same as before.
        if (range?.Holds(must.Count) == true && IsChip(must.ID)) (name, range) = ("legendary", Chips(chest)); // small ones, too
        // A range that is null, because the size has no readable number, makes the comparison
        // false and so fails.
        return range?.Holds(must.Count) == true || Fail(chest, nameof(chest.Extends), Tell(chest, $"must N number over than {name} number"));
    }

    private bool CheckRace(AutoGen.ChestConfig chest, int race)
    {
        if (race is < 0 or >= (int)KSGlobalEnum.CARD_RACE.MAX)
            return Fail(chest, nameof(chest.Extends), Tell(chest, "specific race error in extends"));
        // Every rarity that can come out needs at least one unlocked card of exactly this race.
        // The first one without ends the check, and with it the rest of the extends.
        foreach (var (letter, name) in RaritiesOf(chest))
            if (!Cards(chest, letter).Any(id => rows.Find<AutoGen.Card>(id.ID)?.Race == race))
                return Warn(chest, nameof(chest.Extends),
                    $"[Chest::_Check] card rarity {name} not unlocked in arena, id:{chest.ID}, arena:{chest.Arena}, race:{race}");
        return true;
    }

    /// <summary>Chips that a chest names belong to cards that no arena gives; those of arenas come at random.</summary>
    private bool CheckChip(AutoGen.ChestConfig chest, JsonElement entry)
    {
        if (Content(chest, entry, "chip") is not { } chip || Letter(chest, chip.ID) is not { } letter) return false;
        // The tests run from the most basic to the most special, and the first that applies gives
        // the message. IsChip is only asked about an item, and the count only about a chip.
        var mistake = chip.ID.Category != AutoGen.Item.Category ? "CID category error in extends"
            : !IsChip(chip.ID) ? "item synthesis target error"
            : !Chips(chest).Holds(chip.Count) ? "chip N number over than chip number"
            : Cards(chest, letter).Any(card => rows.Find<AutoGen.Card>(card.ID)?.CardChipID is [var first, ..] && first == chip.ID)
                ? "chip can't in arena config in extends"
                : null;
        return mistake is null || Fail(chest, nameof(chest.Extends), Tell(chest, mistake));
    }

    /// <summary>
    /// Only the presence of the field N is checked, not its value.
    /// </summary>
    private bool CheckZodiac(AutoGen.ChestConfig chest, JsonElement entry, string name) =>
        entry.Member(EXTENDS_CONTENT_N) is not null
        || Fail(chest, nameof(chest.Extends), Tell(chest, $"failed to parse zodiac {name} in extends, need N fields"));

    /// <summary>
    /// Null means that the mistake has been told, so callers just return false. A malformed ID
    /// isn't caught here but in Letter.
    /// </summary>
    private (CoreID ID, int Count)? Content(AutoGen.ChestConfig chest, JsonElement entry, string name)
    {
        if (entry.Member(EXTENDS_CONTENT_CID) is { } id && entry.Member(EXTENDS_CONTENT_N) is { } count)
            return (CoreID.FromCombined(id.ToString()), Number(count));
        Fail(chest, nameof(chest.Extends), Tell(chest, $"failed to parse {name} in extends, need CID and N fields"));
        return null;
    }

    /// <summary>The letter of a promised card's or item's rarity; none after a mistake.</summary>
    private char? Letter(AutoGen.ChestConfig chest, CoreID id)
    {
        var record = id == CoreID.Empty ? null : rows.Find(id);
        // A missing record, or one that is neither card nor item, gets the rarity 0. That lies
        // outside 1 to 4, so one test catches these cases together with wrong rarities, and the
        // message is chosen afterwards.
        var rarity = record switch { AutoGen.Card card => card.Rarity, AutoGen.Item item => item.MaterialRarity, _ => 0 };
        if (rarity < 1 || rarity > CardLetters.Length)
        {
            var mistake = id == CoreID.Empty ? "CID format error" : record is null ? "data not found" : "rarity error";
            Fail(chest, nameof(chest.Extends), Tell(chest, $"{mistake} in extends"));
            return null;
        }
        // Rarities count from 1 and the letters from 0: a card of rarity 3 is 'E', while items of
        // rarity 3 and 4 are both 'L'. A chip is unlocked when the card it makes is, so its target
        // is sought among cards of the same rarity, not among materials.
        var (letter, isUnlocked, name) = record is AutoGen.Card
            ? (CardLetters[rarity - 1], Cards(chest, CardLetters[rarity - 1]).Contains(id), "card")
            : IsChip(id)
                ? (MaterialLetters[rarity - 1], Cards(chest, CardLetters[rarity - 1]).Contains(TargetOf(id)), "chip")
                : (MaterialLetters[rarity - 1], Materials(chest, MaterialLetters[rarity - 1]).Contains(id), "material");
        if (!isUnlocked) Warn(chest, nameof(chest.Extends), Tell(chest, $"{name} not found in arena in extends"));
        return letter;
    }

    /// <summary>
    /// An item is a chip when what it is made into is a card.
    /// </summary>
    private bool IsChip(CoreID id) => TargetOf(id).Category == AutoGen.Card.Category;
    private CoreID TargetOf(CoreID item) => CoreID.FromCombined(rows.Find<AutoGen.Item>(item.ID)?.SynthesisTarget ?? "");

    /// <summary>The rarities that can come out of the chest.</summary>
    private static IEnumerable<(char Letter, string Name)> RaritiesOf(AutoGen.ChestConfig chest)
    {
        // Normal cards are switched on by a flag, the others by a count that can rise above 0. The
        // order here is the order in which callers tell their mistakes.
        if (chest.Normal) yield return ('N', "normal");
        if (Rare(chest).Any) yield return ('R', "rare");
        if (Epic(chest).Any) yield return ('E', "epic");
        if (Legendary(chest).Any) yield return ('L', "legendary");
    }

    /// <summary>What the chest's arena and those below it unlock.</summary>
    private IEnumerable<CoreID> Cards(AutoGen.ChestConfig chest, char letter) =>
        Unlocked(chest, arena => arena.CardsOf((KSGlobalEnum.CARD_RARITY)(CardLetters.IndexOf(letter, StringComparison.Ordinal) + 1)));

    /// <summary>
    /// An unknown letter gives null, which Unlocked takes as an empty list, so such a size counts
    /// as not unlocked.
    /// </summary>
    private IEnumerable<CoreID> Materials(AutoGen.ChestConfig chest, char letter) =>
        Unlocked(chest, arena => letter switch { 'S' => arena.Small, 'M' => arena.Medium, 'L' => arena.Large, _ => null });

    /// <summary>
    /// Unlocks add up along the ladder: a chest of arena 3 draws from arenas 0 to 3. An arena
    /// without a list adds nothing.
    /// </summary>
    private IEnumerable<CoreID> Unlocked(AutoGen.ChestConfig chest, Func<AutoGen.ArenaConfig, CoreID[]?> list) =>
        rows.Arenas.Where(arena => arena.Arena <= chest.Arena).SelectMany(arena => list(arena) ?? []);

    private static Range Rare(AutoGen.ChestConfig chest) => Range.Read(chest, chest.Rare);
    private static Range Epic(AutoGen.ChestConfig chest) => Range.Read(chest, chest.Epic);
    private static Range Legendary(AutoGen.ChestConfig chest) => Range.Read(chest, chest.Legendary);

    /// <summary>
    /// Without a chance, or with a ChipNum that can't be read, the range is 0 to 0, and a promise
    /// of even one chip is too many.
    /// </summary>
    private static Range Chips(AutoGen.ChestConfig chest) =>
        chest.ChipProb > 0 && WeightedCount.Read(chest, chest.ChipNum) is { } count ? new(count.First, count.Last) : default;

    /// <summary>
    /// The number of a size is an array of exactly two: "S": [2, 5] means 2 to 5. Null stands for a
    /// size that is absent or written otherwise.
    /// </summary>
    private static Range? MaterialCount(AutoGen.ChestConfig chest, char letter)
    {
        foreach (var number in Members(chest, chest.MaterialNum))
            if (number.Name == letter.ToString() && number.Value.ValueKind == JsonValueKind.Array && number.Value.GetArrayLength() == 2)
                return new(number.Value.NumberAt(0), number.Value.NumberAt(1));
        return null;
    }

    private static IEnumerable<JsonProperty> Members(AutoGen.ChestConfig chest, string text) => RecordTexts.Json(chest, text).Members();
    /// <summary>
    /// Whatever isn't a number counts as 0, so callers need no case for it.
    /// </summary>
    private static int Number(JsonElement value) => value.TryNumber(out var number) ? number : 0;

    private static string Tell(AutoGen.ChestConfig chest, string mistake) => $"[Chest::_Chest] {mistake}, id:{chest.ID}, extends:{chest.Extends}";

    /// <summary>Tells a mistake; false, since most end the check of their chest.</summary>
    private bool Fail(AutoGen.ChestConfig chest, string field, string text)
    {
        rows.Mistake(chest, field, text);
        return false;
    }

    private bool Warn(AutoGen.ChestConfig chest, string field, string text)
    {
        rows.Warning(chest, field, text);
        return false;
    }

    /// <summary>The least and the greatest number above 0 that a text can give.</summary>
    private readonly record struct Range(int Least, int Greatest)
    {
        public bool Any => Greatest > 0;
        /// <summary>
        /// Both ends belong to the range: 2 to 4 holds 2 and 4, but not 1 or 5.
        /// </summary>
        public bool Holds(int count) => count >= Least && count <= Greatest;

        public static Range Read(AutoGen.ChestConfig chest, string text)
        {
            // Zeros are dropped before the least is taken: choices of 0, 2 and 4 give 2 to 4, not
            // 0 to 4. A text that can't be read, or has only zeros, gives the default 0 to 0, for
            // which Any is false.
            var counts = WeightedCount.Read(chest, text)?.Choices.Select(choice => choice.Count).Where(count => count > 0).ToList();
            return counts is [_, ..] ? new(counts.Min(), counts.Max()) : default;
        }
    }
}
