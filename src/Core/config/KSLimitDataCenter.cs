namespace Quorvex;

/// <summary>Answers which cards and items are limited: they are no part of donations, and grow with the player.</summary>
public static class KSLimitDataCenter
{
    private static readonly SheetTable<Dictionary<CoreID, AutoGen.Limit>> taget2Limit = new(() =>
    {
        var limits = new Dictionary<CoreID, AutoGen.Limit>();
        foreach (var limit in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.Limit>())
            if (CoreID.FromCombined(limit.Target) is var target && target != CoreID.Empty) limits[target] = limit;
            else Log.Error($"{limit.ID} limits nothing: \"{limit.Target}\"");
        return limits;
    });

    public static void Reset() => taget2Limit.Reset();

    public static bool IsLimit(CoreID cid) => taget2Limit.Value.ContainsKey(cid);
    public static AutoGen.Limit? GetLimit(CoreID cid) => taget2Limit.Value.GetValueOrDefault(cid);

    /// <summary>Whether the record is one of the player's cards or items.</summary>
    public static bool InBackpack(CoreID cid) =>
        Lookups.Account is { } account && (account.CardBackpack.AsSpan().Contains(cid) || account.ItemBackpack.AsSpan().Contains(cid));
}
