namespace Quorvex;

/// <summary>From its start until just before its end, in UTC.</summary>
public readonly record struct Period(DateTime Start, DateTime End)
{
    public bool Contains(DateTime now) => Start <= now && now < End;

    /// <summary>None where a date is missing or no date.</summary>
    internal static Period? Read(CoreObjectProxy record, string start, string end) =>
        RecordTexts.Date(record, start) is { } first && RecordTexts.Date(record, end) is { } last ? new(first, last) : null;
}
