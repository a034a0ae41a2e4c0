using System.Globalization;

namespace Quorvex.Game;

/// <summary>From one moment to another, each of which may be missing. In UTC, and written as "2019-05-01 00:00:00Z~2019-05-08 00:00:00Z".</summary>
public readonly record struct DateTimeRange(DateTime? Start, DateTime? End)
{
    private const char Separator = '~';
    private const string Format = "u";

    public bool IsEmpty => Start is null && End is null;

    /// <summary>The empty one where a side cannot be read.</summary>
    public static DateTimeRange Parse(string text)
    {
        var parts = text.Split(Separator, 2);
        if (parts is not [var left, var right])
            return new(ParseUTC(text), null);
        (left, right) = (left.Trim(), right.Trim());
        var (start, end) = (ParseUTC(left), ParseUTC(right));
        var isRead = (left.Length == 0 || start is not null) && (right.Length == 0 ? left.Length > 0 : end is not null);
        return isRead ? new(start, end) : default;
    }

    /// <summary>The next time of a yearly record that has a start and an end. Others come once.</summary>
    public static DateTimeRange Parse(AutoGen.GuideSchedule record) =>
        record.Yearly && Period.Read(record, record.StartDate, record.EndDate)?.Next(Lookups.UtcNow, years: 1) is { } next
            ? new(next.Start, next.End) : new(ParseUTC(record.StartDate), ParseUTC(record.EndDate));

    /// <summary>The first one with a start that the other can only delay.</summary>
    public static DateTimeRange Merge(DateTimeRange origin, DateTimeRange current) =>
        origin with { Start = origin.Start > current.Start ? origin.Start : current.Start ?? origin.Start };

    /// <summary>The start counts, the end does not.</summary>
    public bool Contains(DateTime time) => !IsEmpty && !(time < Start) && !(time >= End);

    /// <summary>Begins tomorrow, unless it begins still later.</summary>
    public DateTimeRange PreventToday()
    {
        var now = Lookups.UtcNow;
        if (Start > now)
            return this;
        var tomorrow = now.Date.AddDays(1);
        return this with { Start = End < tomorrow ? End : tomorrow };
    }

    public override string ToString() =>
        Start?.ToString(Format, CultureInfo.InvariantCulture) + (End is { } end ? Separator + end.ToString(Format, CultureInfo.InvariantCulture) : "");

    private static DateTime? ParseUTC(string text) => DateTime.TryParse(
        text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var time) ? time : null;
}
