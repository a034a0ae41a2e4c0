namespace Quorvex.Server;

/// <summary>The calendar of the server, in Unix seconds. Days change at midnight, UTC.</summary>
public static class Days
{
    public const int Length = 86400;

    public static int Today(long now) => (int)(now - now % Length);
    public static int Tomorrow(long now) => Today(now) + Length;

    /// <summary>The next midnight with which this day of the week begins.</summary>
    public static int Next(DayOfWeek day, long now) =>
        Tomorrow(now) + (Length * (((int)day - (int)DateTimeOffset.FromUnixTimeSeconds(Tomorrow(now)).DayOfWeek + 7) % 7));

    public static int NextMonth(long now)
    {
        var today = DateTimeOffset.FromUnixTimeSeconds(now);
        return (int)new DateTimeOffset(today.Year, today.Month, 1, 0, 0, 0, TimeSpan.Zero).AddMonths(1).ToUnixTimeSeconds();
    }
}
