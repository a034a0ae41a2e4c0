namespace Quorvex.Content;

/// <summary>Half tones by their names: "c4" is 60, "f#3", "bb5".</summary>
internal static class Pitch
{
    private const string Letters = "c d ef g a b";

    /// <exception cref="FormatException">There is no such tone.</exception>
    public static int Parse(string name)
    {
        var letters = name.TrimEnd('0', '1', '2', '3', '4', '5', '6', '7', '8', '9');
        return int.TryParse(name.AsSpan(letters.Length), out var octave) && Class(letters) is { } tone
            ? 12 * (octave + 1) + tone : throw new FormatException($"\"{name}\" is no note; it is written as c4, f#3 or bb5");
    }

    /// <summary>0 for c to 11 for b, beyond for "cb" and "b#"; null for what is no name of a tone.</summary>
    public static int? Class(string name) =>
        name.Length > 0 && name[0] != ' ' && Letters.IndexOf(char.ToLowerInvariant(name[0])) is var tone and >= 0 && name.Length < 3
            ? name.Length == 1 ? tone : name[1] switch { '#' => tone + 1, 'b' => tone - 1, _ => null }
            : null;

    public static float Waves(int tone) => 440 * MathF.Pow(2, (tone - 69) / 12f);
}
