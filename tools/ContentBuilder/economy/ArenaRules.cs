/*
 * Checks the arena records, and the chests, chest cycle and wheels that the game finds by an
 * arena's number. Check goes through the ladder, starter cards, chests and cycle, and then through
 * one wheel for each arena. The methods keep no state of their own: they read through the shared
 * RowReader and tell mistakes to it, so a mistake in one check doesn't stop the next. At least one
 * arena must exist, since the first and last entries are taken by index; EconomyRules leaves
 * before this check when there are none.
 */
using System.Globalization;

namespace Quorvex.Content;

/// <summary>The ladder of arenas, and what the game looks up for each of them.</summary>
internal sealed class ArenaRules(RowReader rows)
{
    private const int LeastArenas = 10;

    // The game asks for these by their numbers.
    private const int FreeChest = 0, CrownChest = 8;

    public void Check()
    {
        CheckLadder();
        CheckStarters();
        CheckChests();
        CheckCycle();
        foreach (var arena in rows.Arenas)
            if (rows.Find<AutoGen.FortuneWheel>(KSArenaConfigDataCenter.FirstWheel + arena.Arena) is { } wheel) CheckWheel(wheel, arena);
            else rows.Mistake(arena, nameof(arena.Arena), $"the arena needs a FortuneWheel {KSArenaConfigDataCenter.FirstWheel + arena.Arena}");
    }

    private void CheckLadder()
    {
        for (var i = 0; i < rows.Arenas.Count; i++)
        {
            var arena = rows.Arenas[i];
            // The place in the list sets the expected numbers: the third entry must be arena 2
            // with the number FirstArena + 2. After a gap the later arenas are told as well, since
            // they have all moved down.
            if (arena.Arena != i || arena.SerialNumber != KSArenaConfigDataCenter.FirstArena + i)
                rows.Mistake(arena, nameof(arena.Arena), $"this should be arena {i} with the number {KSArenaConfigDataCenter.FirstArena + i}");
            // A ResetTrophy of -1 stands for an arena without seasons, and may only come first or
            // after another -1. So -1, -1, 4000 passes, while -1, 4000, -1 is told at the third.
            if (arena.ResetTrophy == -1 && i > 0 && rows.Arenas[i - 1].ResetTrophy != -1)
                rows.Mistake(arena, nameof(arena.ResetTrophy), "arenas with seasons stand at the top of the ladder");
            if (arena.ChestID is not [_, ..]) rows.Mistake(arena, nameof(arena.ChestID), "the arena needs a chest to show");
            if (arena.ChooseChestID?.Length != 3) rows.Mistake(arena, nameof(arena.ChooseChestID), "the arena needs a chest for each race");
        }
        if (rows.Arenas.Count < LeastArenas)
            rows.Mistake(rows.Arenas[^1], nameof(AutoGen.ArenaConfig.Arena), $"screens show {LeastArenas} arenas; go on up to that");
    }

    /// <summary>A newcomer has a deck of each race, and finds the rest.</summary>
    private void CheckStarters()
    {
        // IDs that lead to no card drop out here, so a wrong ID shows up below only as a count
        // that is too low.
        var starters = rows.Arenas.SelectMany(arena => arena.Starters ?? []).Select(rows.Find).OfType<AutoGen.Card>().ToList();
        for (var race = KSGlobalEnum.RACE_TYPE.HUMAN; race < KSGlobalEnum.RACE_TYPE.MAX; race++)
            if (starters.Count(card => KSGlobalEnum.IsCardForRace(race, (KSGlobalEnum.CARD_RACE)card.Race)) is var count and not KSGlobalDefine.MAX_DECK_CARDS)
                rows.Mistake(rows.Arenas[0], nameof(AutoGen.ArenaConfig.Starters), $"{count} of these cards fit a deck of the {race}; a newcomer needs {KSGlobalDefine.MAX_DECK_CARDS}");
    }

    /// <summary>Whatever type the game asks for, each arena has a chest of it.</summary>
    private void CheckChests()
    {
        // The types come from the cycle, the two fixed numbers and the number at index 1 of each
        // entry in ChestTrophyLimit. Without a Config that last source is left out.
        var types = rows.All<AutoGen.ChestCycle>().Select(row => row.Type).Append(FreeChest).Append(CrownChest);
        if (rows.Config is { } config)
            types = types.Concat(RecordTexts.Json(config, config.ChestTrophyLimit).Members().Select(limit => limit.Value.NumberAt(1)));
        // Pairs in a set let each type and arena be looked up directly instead of searching the
        // chests each time.
        var chests = rows.All<AutoGen.ChestConfig>().Select(chest => (chest.Type, chest.Arena)).ToHashSet();
        foreach (var type in types.Distinct())
            foreach (var arena in rows.Arenas.Where(arena => !chests.Contains((type, arena.Arena))))
                rows.Mistake(arena, nameof(arena.Arena), $"the arena needs a chest of the type {type}");
    }

    private void CheckCycle()
    {
        AutoGen.ChestCycle? previous = null;
        foreach (var row in rows.All<AutoGen.ChestCycle>())
        {
            // The first row may have any number, and each later one must be one higher. After a
            // gap the count goes on from the row found, so 1, 2, 5, 6 is told once, at 5.
            if (previous is not null && row.SerialNumber != previous.SerialNumber + 1)
                rows.Mistake(row, nameof(row.Type), $"the cycle goes on with the number {previous.SerialNumber + 1}");
            previous = row;
        }
    }

    private void CheckWheel(AutoGen.FortuneWheel wheel, AutoGen.ArenaConfig arena)
    {
        if (wheel.Arena != arena.Arena) rows.Mistake(wheel, nameof(wheel.Arena), $"this is the wheel of arena {arena.Arena}");
        var chances = 0;
        for (var slot = 1; slot <= KSArenaConfigDataCenter.WheelSlots; slot++)
        {
            // Added before the prize is looked at, so that a slot without a prize still counts
            // towards the sum and doesn't cause a second, misleading mistake below.
            chances += wheel.getAttribute($"Probability{slot}").ToInt32();
            var reward = $"Reward{slot}";
            if (wheel.getAttribute(reward).ToCoreIDs() is not [var id, ..] || rows.Find(id) is not AutoGen.ChestConfig prize)
            {
                rows.Mistake(wheel, reward, $"{reward} is missing: the wheel has ten prizes");
                continue;
            }
            // Total is a number and the other amounts are texts, so all become text for the one
            // test below. A type other than 1 to 4 gives an empty text.
            var amount = wheel.getAttribute($"Type{slot}").ToInt32() switch
            {
                1 => prize.Total.ToString(CultureInfo.InvariantCulture),
                2 => prize.Resource,
                3 => prize.StoneNum,
                4 => prize.ChipNum,
                _ => "",
            };
            if (!References.TryNumber(amount, out var number) || number < 1)
                rows.Mistake(prize, nameof(prize.Type), $"the wheel shows the amount of a prize: write what Type{slot} tells as one number above 0");
        }
        if (chances != KSChestConfigDataCenter.Certain) rows.Mistake(wheel, nameof(wheel.Probability1), $"the chances add up to {chances}, not to {KSChestConfigDataCenter.Certain}");
    }
}
