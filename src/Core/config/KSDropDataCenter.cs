namespace Quorvex;

/// <summary>Answers when battles leave more behind than their pay.</summary>
public static class KSDropDataCenter
{
    public sealed record SDropInfo(
        CoreID Name, string Icon, AutoGen.EGameType Type, IReadOnlyList<SDropItem> Drops, int Notice, DateTime StartDate, DateTime EndDate);

    /// <summary>One of the items, in one of the numbers, with a chance in ten thousandths.</summary>
    public sealed record SDropItem(IReadOnlyList<CoreID> Drops, int Probability, IReadOnlyList<int> Numbers);

    private static readonly SheetTable<Dictionary<AutoGen.EGameType, List<SDropInfo>>> type2Drops = new(() =>
    {
        var activities = new Dictionary<AutoGen.EGameType, List<SDropInfo>>();
        var now = Lookups.UtcNow;
        foreach (var record in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.Drop>())
        {
            var end = RecordTexts.Date(record, record.EndDate) ?? now;
            if (end <= now || ReadSlots(record) is not { Count: > 0 } slots) continue;
            var name = record.Name is [var first, ..] ? first : CoreID.Empty;
            if (!activities.TryGetValue(record.Type, out var list)) activities.Add(record.Type, list = []);
            list.Add(new(name, record.Icon, record.Type, slots, record.Notice, RecordTexts.Date(record, record.StartDate) ?? now, end));
        }
        // To the player, protected matches are normal ones.
        if (activities.TryGetValue(AutoGen.EGameType.NormalGame, out var normal))
            activities[AutoGen.EGameType.ProtectedNormalGame] = normal;
        return activities;
    });

    public static void Reset() => type2Drops.Reset();

    /// <summary>What runs now for a type of match.</summary>
    public static List<SDropInfo> GetActivityDropInfo(AutoGen.EGameType gameType)
    {
        var now = Lookups.UtcNow;
        return type2Drops.Value.TryGetValue(gameType, out var list)
            ? list.FindAll(drop => drop.StartDate <= now && now <= drop.EndDate)
            : [];
    }

    /// <summary>What starts next.</summary>
    public static SDropInfo? GetNextActivityDropInfo()
    {
        var now = Lookups.UtcNow;
        SDropInfo? next = null;
        foreach (var list in type2Drops.Value.Values)
            foreach (var drop in list)
                if (drop.StartDate > now && (next is null || drop.StartDate < next.StartDate)) next = drop;
        return next;
    }

    private static List<SDropItem> ReadSlots(AutoGen.Drop record)
    {
        var slots = new List<SDropItem>();
        for (var i = 1; record.dataSet.TryGetValue($"Drop{i}", out var items); i++)
        {
            var ids = items.ToString().Split(' ').Select(CoreID.FromCombined).Where(id => id != CoreID.Empty).Distinct().ToList();
            if (ids.Count == 0) continue;
            var numbers = RecordTexts.Numbers(record, record.getAttribute($"Number{i}").ToString());
            slots.Add(new(ids, record.getAttribute($"Probability{i}").ToInt32(), numbers));
        }
        return slots;
    }
}
