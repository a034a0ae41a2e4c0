/*
 * Parses text into keys in order of time and gives the value at a moment. Parse leaves the
 * splitting to Rows and checks the order. At and GlideAt both get the neighbouring keys from
 * Around and differ in how they blend them.
 */
using System.Text.Json.Serialization;

namespace Quorvex.Content;

/// <summary>A value over seconds, straight from key to key: "0:880 0.1:440". A single number holds for ever.</summary>
[JsonConverter(typeof(WrittenReader<Line>))]
internal sealed class Line : IWritten<Line>
{
    private readonly (float Time, float Value)[] keys;

    private Line((float, float)[] keys) => this.keys = keys;

    public float End => keys[^1].Time;
    public float Last => keys[^1].Value;

    /// <summary>When it is highest.</summary>
    public float Peak => keys.MaxBy(key => key.Value).Time;

    public static Line Parse(string text)
    {
        var rows = Rows.Parse(text);
        var keys = rows.Select(row => row.Length == 1 ? (0, row[0]) : (row[0], row[1])).ToArray();
        // Times must strictly rise, or Around would divide by zero between equal ones. Empty text
        // is refused, so keys[^1] exists.
        return rows.Count > 0 && rows.All(row => row.Length == 2 || rows.Count == 1) && keys.Zip(keys.Skip(1)).All(pair => pair.First.Item1 < pair.Second.Item1)
            ? new(keys) : throw new FormatException($"\"{text}\" is neither a number nor values over seconds, such as \"0:880 0.1:440\"");
    }

    public static Line operator *(Line line, float factor) => new([.. line.keys.Select(key => (key.Time, key.Value * factor))]);

    public float At(float time)
    {
        var (from, to, part) = Around(time);
        return from + (to - from) * part;
    }

    /// <summary>The same for pitches, which the ear hears as steps of equal ratio.</summary>
    public float GlideAt(float time)
    {
        var (from, to, part) = Around(time);
        // Halfway from 880 to 440 this gives about 622, where At gives 660. Equal values return
        // early, as 0 to 0 would give NaN.
        return part == 0 || from == to ? from : from * MathF.Pow(to / from, part);
    }

    private (float From, float To, float Part) Around(float time)
    {
        var next = 0;
        while (next < keys.Length && keys[next].Time <= time)
            next++;
        // Before the first key and from the last one on, the nearest value holds; a Part of 0
        // makes both callers return From alone.
        if (next == 0 || next == keys.Length)
            return (keys[Math.Max(0, next - 1)].Value, 0, 0);
        var (from, to) = (keys[next - 1], keys[next]);
        return (from.Value, to.Value, (time - from.Time) / (to.Time - from.Time));
    }
}
