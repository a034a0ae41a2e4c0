namespace Quorvex;

/// <summary>Answers when chests of a type hold their extra contents.</summary>
public static class KSChestExtendsActivityDataCenter
{
    private static readonly SheetTable<Dictionary<int, List<Period>>> type2Date = new(() =>
    {
        var periods = new Dictionary<int, List<Period>>();
        foreach (var activity in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.ChestExtendsActivity>())
        {
            if (activity.StartDate.Length == 0 || activity.EndDate.Length == 0)
                Log.Error($"[ChestExtendsActivity::_Reset] chest extends activity date can't empty, id:{activity.SerialNumber}");
            if (Period.Read(activity, activity.StartDate, activity.EndDate) is not { } period) continue;
            if (!periods.TryGetValue(activity.Type, out var list)) periods.Add(activity.Type, list = []);
            list.Add(period);
        }
        return periods;
    });

    public static void Reset() => type2Date.Reset();

    public static bool InDate(int type)
    {
        if (!type2Date.Value.TryGetValue(type, out var periods)) return false;
        var now = Lookups.UtcNow;
        foreach (var period in periods)
            if (period.Contains(now)) return true;
        return false;
    }
}
