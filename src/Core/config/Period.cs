namespace Quorvex;

/// <summary>From its start until just before its end, in UTC.</summary>
public readonly record struct Period(DateTime Start, DateTime End)
{
    /// <summary>None where a date is missing or no date.</summary>
    /// <param name="complaint">What needs both dates, so that the log tells when one is missing.</param>
    public static Period? Read(CoreObjectProxy record, string start, string end, string? complaint = null)
    {
        if (complaint is not null && (start.Length == 0 || end.Length == 0))
            Log.Error($"[{record.ID.Category}::_Reset] {complaint} date can't empty, id:{record.ID.ID}");
        return RecordTexts.Date(record, start) is { } first && RecordTexts.Date(record, end) is { } last ? new(first, last) : null;
    }

    public bool Contains(DateTime now) => Start <= now && now < End;

    /// <summary>This one, or the first that is not over yet when it comes again every so many years.</summary>
    public Period Next(DateTime now, int years)
    {
        if (now <= End) return this;
        var passed = (now.Year - End.Year) / years * years;
        if (End.AddYears(passed) < now) passed += years;
        return new(Start.AddYears(passed), End.AddYears(passed));
    }
}
