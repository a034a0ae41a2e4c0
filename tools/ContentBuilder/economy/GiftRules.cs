/*
 * Checks login calendars, streak chests, dated records, items that are made into others, and
 * filtered words. Check needs a Config only for the calendars and streak chests; without one the
 * rest still runs. The calendars and chests rest on numbers that follow each other, so a record is
 * found by adding a day or an arena to a first number.
 */
using System.Text.RegularExpressions;

namespace Quorvex.Content;

/// <summary>Calendars, seasons, items and filtered words.</summary>
internal sealed class GiftRules(RowReader rows)
{
    public void Check()
    {
        if (rows.Config is { } config)
        {
            CheckCalendar(nameof(config.LoginRewardNewbieCount), config.LoginRewardNewbie, config.LoginRewardNewbieCount);
            CheckCalendar(nameof(config.LoginRewardRepeatCount), config.LoginRewardRepeat, config.LoginRewardRepeatCount);
            // With a start of 500, arena 3 needs ChestConfig 503, and that record must name arena
            // 3 itself. A missing record gives null, which differs from any arena, so it is told
            // here too.
            foreach (var arena in rows.Arenas)
                if (rows.Find<AutoGen.ChestConfig>(config.StreakWinChestStart + arena.Arena)?.Arena != arena.Arena)
                    rows.Mistake(arena, nameof(arena.Arena),
                        $"ChestConfig {config.StreakWinChestStart + arena.Arena} should be this arena's chest for winning streaks");
        }
        CheckDates<AutoGen.Season>(season => (season.StartDate, season.EndDate));
        CheckDates<AutoGen.ZodiacActivity>(sign => (sign.StartDate, sign.EndDate));
        CheckDates<AutoGen.ChestExtendsActivity>(activity => (activity.StartDate, activity.EndDate));
        CheckDates<AutoGen.Drop>(drop => (drop.StartDate, drop.EndDate));
        CheckItems();
        CheckWords();
    }

    /// <summary>The game counts days on from the first one.</summary>
    private void CheckCalendar(string field, int first, int count)
    {
        // Days run from 0 here and from 1 in the message; a count of 0 checks nothing. A gift with
        // a chest is judged by its chest alone. One that has a ChestCount but no chest ID falls
        // through to the last test, where cards, items or resources can still fill it.
        for (var day = 0; day < count; day++)
            if (rows.Find<AutoGen.LoginRewardItem>(first + day) is not { } gift)
                rows.ConfigMistake(field, $"LoginRewardItem {first + day} is missing for day {day + 1}");
            else if (gift is { ChestCount: > 0, Chest: [var chest, ..] })
                CheckChest(gift, chest);
            else if (gift.CardCount + gift.ItemCount + gift.ResourcesCount < 1)
                rows.Mistake(gift, nameof(gift.ChestCount), "the gift is empty");
    }

    /// <summary>
    /// The gift names the chest of arena 1 and the others follow by number: from 101, arena 1 gets
    /// 101, arena 4 gets 104 and arena 0 gets 100.
    /// </summary>
    private void CheckChest(AutoGen.LoginRewardItem gift, CoreID first)
    {
        foreach (var arena in rows.Arenas)
            if (rows.Find<AutoGen.ChestConfig>(first.ID + arena.Arena - 1)?.Arena != arena.Arena)
                rows.Mistake(gift, nameof(gift.Chest), $"ChestConfig {first.ID + arena.Arena - 1} should be the chest for arena {arena.Arena}");
    }

    private void CheckDates<T>(Func<T, (string Start, string End)> datesOf) where T : CoreObjectProxy, IRecord
    {
        // Dates are compared as text, character by character, so their order holds only if both
        // are written in the same fixed-width form with the largest unit first. Equal dates are
        // told as well.
        foreach (var record in rows.All<T>())
            if (datesOf(record) is var (start, end) && (start == "" || end == "" || string.CompareOrdinal(start, end) >= 0))
                rows.Mistake(record, "EndDate", "this needs a StartDate, and an EndDate after it");
    }

    private void CheckItems()
    {
        var madeOf = new Dictionary<string, AutoGen.Item>();
        foreach (var item in rows.All<AutoGen.Item>().Where(item => item.SynthesisTarget != ""))
        {
            if (item.SynthesisCount < 1) rows.Mistake(item, nameof(item.SynthesisCount), $"say how many of these make one {item.SynthesisTarget}");
            // TryAdd keeps the first item for a target, so the message can name that one while the
            // mistake stands at the later item.
            if (!madeOf.TryAdd(item.SynthesisTarget, item))
                rows.Mistake(item, nameof(item.SynthesisTarget), $"{item.SynthesisTarget} is made of {madeOf[item.SynthesisTarget].ID} already");
        }
    }

    private void CheckWords()
    {
        var words = rows.All<AutoGen.RegexFilter>().ToList();
        foreach (var word in words)
        {
            if (!string.Equals(word.Keyword, word.Keyword.ToLowerInvariant(), StringComparison.Ordinal))
                rows.Mistake(word, nameof(word.Keyword), "only words in lower case are found");
            try
            {
                // The constructor parses the pattern and throws on a malformed one; the object
                // itself isn't needed.
                _ = new Regex(word.global, RegexOptions.IgnoreCase);
            }
            catch (ArgumentException error)
            {
                rows.Mistake(word, nameof(word.global), error.Message);
            }
        }
        // TrueForAll is true for an empty list, so the count must be tested first or words[0]
        // would throw.
        if (words.Count > 0 && words.TrueForAll(word => word.global == ""))
            rows.Mistake(words[0], nameof(AutoGen.RegexFilter.global), "without a pattern for all, none for a language works");
    }
}
