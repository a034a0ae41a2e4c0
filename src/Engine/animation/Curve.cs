namespace Quorvex;

/// <summary>
/// A value over the time from 0 to 1, written as keys "time:value". Between keys it eases; a key with "!" is passed at
/// full speed. A single number is a constant.
/// </summary>
public sealed class Curve
{
    private readonly record struct Key(float Time, float Value, bool IsSharp);

    private readonly Key[] keys;

    private Curve(Key[] keys) => this.keys = keys;

    public static Curve? TryParse(string text)
    {
        var entries = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        var keys = new Key[entries.Length];
        for (var i = 0; i < entries.Length; i++)
        {
            var parts = entries[i].TrimEnd('!').Split(':');
            float time = 0;
            if (parts.Length > 2 || !ArtXml.TryParseNumber(parts[^1], out var value)
                || parts.Length == 2 && !ArtXml.TryParseNumber(parts[0], out time))
                return null;
            keys[i] = new Key(time, value, entries[i].EndsWith('!'));
        }
        return keys is [] ? null : new Curve(keys);
    }

    /// <summary>With isLoop the last key leads back to the first.</summary>
    public float At(float time, bool isLoop = false)
    {
        Key first = keys[0], last = keys[^1];
        if (time < first.Time)
            return isLoop ? Between(last with { Time = last.Time - 1 }, first, time) : first.Value;
        for (var i = 1; i < keys.Length; i++)
            if (time < keys[i].Time)
                return Between(keys[i - 1], keys[i], time);
        return isLoop ? Between(last, first with { Time = first.Time + 1 }, time) : last.Value;
    }

    private static float Between(Key from, Key to, float time)
    {
        var t = to.Time > from.Time ? (time - from.Time) / (to.Time - from.Time) : 1;
        var eased = (from.IsSharp, to.IsSharp) switch
        {
            (false, false) => t * t * (3 - 2 * t),
            (false, true) => t * t,
            (true, false) => t * (2 - t),
            _ => t,
        };
        return from.Value + (to.Value - from.Value) * eased;
    }
}
