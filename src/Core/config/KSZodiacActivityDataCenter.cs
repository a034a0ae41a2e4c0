namespace Quorvex;

/// <summary>Answers which star sign shines now: its item is on sale and in chests.</summary>
public static class KSZodiacActivityDataCenter
{
    /// <summary>A star sign's time, and how the lobby shows it.</summary>
    public readonly record struct SZodiacData(
        CoreID ItemCID, string ShopPrefab, string SkyboxPrefab, string TimerTexture, DateTime StartDate, DateTime EndDate);

    private static readonly SheetTable<List<SZodiacData>> Signs = new(() =>
    {
        var signs = new List<SZodiacData>();
        foreach (var record in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.ZodiacActivity>())
        {
            if (record.StartDate.Length == 0 || record.EndDate.Length == 0)
                Log.Error($"[ZodiacActivity::_Reset] zodiac activity date can't empty, id:{record.SerialNumber}");
            if (Period.Read(record, record.StartDate, record.EndDate) is { } period && record.Item is [var item, ..] && item != CoreID.Empty)
                signs.Add(new(item, record.ShopPrefab, record.SkyboxPrefab, record.TimerTexture, period.Start, period.End));
        }
        return signs;
    });

    public static void Reset() => Signs.Reset();

    /// <summary>The item of the star sign that shines now, or the empty identity.</summary>
    public static CoreID GetZodiac() => Current("_GetZodiac", "zodiac")?.ItemCID ?? CoreID.Empty;

    public static SZodiacData GetZodiacData() => Current("_GetZodiacData", "zodiac data") ?? default;

    /// <summary>Finds nothing: a star sign has one time, so none of its own follows.</summary>
    public static SZodiacData GetNextZodiacData()
    {
        Log.Error($"[ZodiacActivity::_GetNextZodiacData] failed to get next zodiac data, now:{Lookups.UtcNow}");
        return default;
    }

    private static SZodiacData? Current(string operation, string what)
    {
        var now = Lookups.UtcNow;
        foreach (var sign in Signs.Value)
            if (new Period(sign.StartDate, sign.EndDate).Contains(now)) return sign;
        Log.Error($"[ZodiacActivity::{operation}] failed to get {what}, now:{now}");
        return null;
    }
}
