/*
 * Splits text at spaces into rows and at colons into numbers, which Line and others then read by
 * position.
 */
using System.Collections;
using System.Globalization;
using System.Text.Json.Serialization;

namespace Quorvex.Content;

/// <summary>Groups of numbers: "1:0.8:0.5 2.7:0.3".</summary>
[JsonConverter(typeof(WrittenReader<Rows>))]
internal sealed class Rows : IWritten<Rows>, IReadOnlyList<float[]>
{
    private readonly float[][] rows;

    private Rows(float[][] rows) => this.rows = rows;

    public int Count => rows.Length;
    public float[] this[int index] => rows[index];

    /// <summary>
    /// Empty text gives no rows rather than an error, so Line checks the count itself. "2:" fails,
    /// since nothing follows the colon, as do NaN and infinity. The point is the decimal sign
    /// whatever the machine's culture.
    /// </summary>
    public static Rows Parse(string text) => new([.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(row =>
        Array.ConvertAll(row.Split(':'), part =>
            float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)
                ? number : throw new FormatException($"\"{row}\" must be numbers with colons between them")))]);

    public IEnumerator<float[]> GetEnumerator() => rows.AsEnumerable().GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
