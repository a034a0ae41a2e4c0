namespace Quorvex.Content;

/// <summary>The tones of a chord such as "Am7", "G/B" or "Dsus4", from 0 for c to 11 for b.</summary>
internal sealed record Chord(int Bass, int[] Tones)
{
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["add9"] = [0, 2, 4, 7],
        ["madd9"] = [0, 2, 3, 7],
        ["sus4"] = [0, 5, 7],
        ["sus2"] = [0, 2, 7],
        ["7sus4"] = [0, 5, 7, 10],
        ["dim"] = [0, 3, 6],
        ["m7b5"] = [0, 3, 6, 10],
        ["5"] = [0, 7],
    };

    /// <exception cref="FormatException">There is no such chord.</exception>
    public static Chord Parse(string text)
    {
        var parts = text.Split('/');
        var length = parts[0].Length > 1 && parts[0][1] is '#' or 'b' ? 2 : 1;
        var bass = parts.Length == 2 ? Pitch.Class(parts[1]) : parts.Length == 1 ? Pitch.Class(text[..length]) : null;
        return Pitch.Class(text[..length]) is { } root && bass is { } low && Kinds.TryGetValue(parts[0][length..], out var kind)
            ? new((low + 12) % 12, [.. kind.Select(step => (root + 12 + step) % 12)])
            : throw new FormatException($"\"{text}\" is no chord; it is written as C, F#m7 or G/B");
    }

    /// <summary>Tone 1 is the first of the chord that is not below a certain one, and so on upwards.</summary>
    public int Tone(int number, int from)
    {
        var tone = from;
        while (true)
        {
            if (Array.IndexOf(Tones, tone % 12) >= 0 && --number == 0)
                return tone;
            tone++;
        }
    }

    public int BassFrom(int from) => from + (Bass - from % 12 + 12) % 12;
}
