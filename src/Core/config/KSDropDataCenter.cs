/*
 * Turns the Drop records of the data sheet into dated drop activities and picks from them by time.
 * Read builds the entries and ReadSlots their item slots; the static Almanac is given Read as its
 * source. Both public queries go through the Almanac's Coming entries and hand out copies that
 * carry the period's dates, so the shared entries stay unchanged.
 */
namespace Quorvex;

/// <summary>Answers when battles leave more behind than their pay.</summary>
public static class KSDropDataCenter
{
    public sealed record SDropInfo(
        CoreID Name, string Icon, AutoGen.EGameType Type, IReadOnlyList<SDropItem> Drops, int Notice, DateTime StartDate, DateTime EndDate);

    /// <summary>One of the items, in one of the numbers, with a chance in ten thousandths.</summary>
    public sealed record SDropItem(IReadOnlyList<CoreID> Drops, int Probability, IReadOnlyList<int> Numbers);

    private static readonly Almanac<SDropInfo> Drops = new(Read);

    public static void Reset() => Drops.Reset();

    /// <summary>What runs now for a type of match.</summary>
    public static List<SDropInfo> GetActivityDropInfo(AutoGen.EGameType gameType)
    {
        var (now, running) = (Lookups.UtcNow, new List<SDropInfo>());
        // To the player, protected matches are normal ones.
        if (gameType == AutoGen.EGameType.ProtectedNormalGame) gameType = AutoGen.EGameType.NormalGame;
        // Only the start is compared here; leaving out finished periods rests on what Coming
        // yields.
        foreach (var (drop, period) in Drops.Coming)
            if (drop.Type == gameType && period.Start <= now) running.Add(drop with { StartDate = period.Start, EndDate = period.End });
        return running;
    }

    /// <summary>What starts next.</summary>
    public static SDropInfo? GetNextActivityDropInfo()
    {
        var now = Lookups.UtcNow;
        SDropInfo? next = null;
        // The strict comparison keeps the earlier entry in the list when two start at the same
        // moment. Null means that nothing starts later than now.
        foreach (var (drop, period) in Drops.Coming)
            if (period.Start > now && (next is null || period.Start < next.StartDate)) next = drop with { StartDate = period.Start, EndDate = period.End };
        return next;
    }

    private static IEnumerable<(SDropInfo Drop, Period? Period)> Read()
    {
        // Stands in for a missing start date, so such a drop counts as running from the moment its
        // record was read.
        var now = Lookups.UtcNow;
        foreach (var record in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.Drop>())
        {
            // A record without an end date, or without a single usable slot, is left out
            // altogether.
            if (RecordTexts.Date(record, record.EndDate) is not { } end || ReadSlots(record) is not { Count: > 0 } slots) continue;
            var start = RecordTexts.Date(record, record.StartDate) ?? now;
            yield return (new(record.Name is [var name, ..] ? name : CoreID.Empty, record.Icon, record.Type, slots, record.Notice, start, end), new(start, end));
        }
    }

    private static List<SDropItem> ReadSlots(AutoGen.Drop record)
    {
        var slots = new List<SDropItem>();
        // Slots are numbered from 1 without gaps: with Drop1 and Drop3 but no Drop2, only Drop1 is
        // read.
        for (var i = 1; record.dataSet.TryGetValue($"Drop{i}", out var items); i++)
        {
            var ids = items.ToString().Split(' ').Select(CoreID.FromCombined).Where(id => id != CoreID.Empty).Distinct().ToList();
            // An empty slot is skipped but still uses up its number, so Number3 and Probability3
            // stay with Drop3 even when Drop2 held nothing.
            if (ids.Count == 0) continue;
            var numbers = RecordTexts.Numbers(record, record.getAttribute($"Number{i}").ToString());
            slots.Add(new(ids, record.getAttribute($"Probability{i}").ToInt32(), numbers));
        }
        return slots;
    }
}
