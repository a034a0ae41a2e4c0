namespace Quorvex;

/// <summary>
/// Dated rows of the data sheet, such as seasons. They are written for some years; after those they come again, so that no later
/// day is without them.
/// </summary>
/// <param name="read">Makes them of the sheet. Rows without a period never come.</param>
public sealed class Almanac<T>(Func<IEnumerable<(T Row, Period? Period)>> read)
{
    private readonly SheetTable<Edition> edition = new(() => new(read()));

    /// <summary>All rows in their order, each with the first time that is not over.</summary>
    public IEnumerable<(T Row, Period Period)> Coming
    {
        get
        {
            var (now, years) = (Lookups.UtcNow, edition.Value.Years);
            foreach (var (row, period) in edition.Value.Rows)
                yield return (row, period.Next(now, years));
        }
    }

    public void Reset() => edition.Reset();

    private sealed class Edition
    {
        public Edition(IEnumerable<(T Row, Period? Period)> rows)
        {
            foreach (var (row, period) in rows)
                if (period is { } known) Rows.Add((row, known));
            if (Rows.Count == 0) return;
            var (first, last) = (Rows.Min(static row => row.Period.Start), Rows.Max(static row => row.Period.End));
            while (first.AddYears(Years) < last) Years++;
        }

        public List<(T Row, Period Period)> Rows { get; } = [];

        /// <summary>For so many they are written.</summary>
        public int Years { get; } = 1;
    }
}
