namespace Quorvex;

/// <summary>Answers which star sign shines now: its item is on sale and in chests.</summary>
public static class KSZodiacActivityDataCenter
{
    /// <summary>A star sign's time, and how the lobby shows it.</summary>
    public readonly record struct SZodiacData(
        CoreID ItemCID, string ShopPrefab, string SkyboxPrefab, string TimerTexture, DateTime StartDate, DateTime EndDate);

    private static readonly Almanac<AutoGen.ZodiacActivity> Signs = new(static () =>
        from sign in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.ZodiacActivity>()
        where sign.Item is [var item, ..] && item != CoreID.Empty
        select (sign, Period.Read(sign, sign.StartDate, sign.EndDate, "zodiac activity")));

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
        foreach (var (sign, period) in Signs.Coming)
            if (period.Contains(now)) return new(sign.Item![0], sign.ShopPrefab, sign.SkyboxPrefab, sign.TimerTexture, period.Start, period.End);
        Log.Error($"[ZodiacActivity::{operation}] failed to get {what}, now:{now}");
        return null;
    }
}
