/*
 * Tells whether an extra-contents activity for a chest type is running at this moment. The static
 * Almanac pairs each ChestExtendsActivity record with the Period read from its two dates, and
 * InDate searches those pairs.
 */
namespace Quorvex;

/// <summary>Answers when chests of a type hold their extra contents.</summary>
public static class KSChestExtendsActivityDataCenter
{
    private static readonly Almanac<AutoGen.ChestExtendsActivity> Activities = new(static () =>
        CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.ChestExtendsActivity>()
            .Select(static activity => (activity, Period.Read(activity, activity.StartDate, activity.EndDate, "chest extends activity"))));

    public static void Reset() => Activities.Reset();

    public static bool InDate(int type)
    {
        // The clock is read once, so one moment is tested against all periods. Activities of a
        // type may overlap, since the first match is enough.
        var now = Lookups.UtcNow;
        foreach (var (activity, period) in Activities.Coming)
            if (activity.Type == type && period.Contains(now)) return true;
        return false;
    }
}
