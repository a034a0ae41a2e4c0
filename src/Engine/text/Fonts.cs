using SkiaSharp;

namespace Quorvex;

/// <summary>
/// The fonts of the process by asset name, opened when first needed, and one ordered list of those that stand in
/// for missing letters. "NotoSansCJK-Bold#2" is the third face of a file that holds several. The system's own fonts are never asked, so every machine shows the same.
/// </summary>
/// <param name="open">Gives the file of a font, null when there is none.</param>
/// <param name="warn">Gets one line for each font that is missing or damaged.</param>
public sealed class Fonts(Func<string, Stream?> open, Action<string> warn)
{
    private readonly Dictionary<string, SKTypeface?> faces = [];
    private readonly Dictionary<int, SKTypeface?> matches = [];
    private string[] fallback = [];

    /// <summary>Asked in this order for letters that a text's own font lacks; may change at run time, with the language.</summary>
    public IReadOnlyList<string> Fallback
    {
        get => fallback;
        set
        {
            fallback = [.. value];
            matches.Clear();
            Version++;
            Changed?.Invoke();
        }
    }

    /// <summary>Grows with every change of the order.</summary>
    internal int Version { get; private set; }

    /// <summary>Texts that were laid out before hold no longer.</summary>
    public event Action? Changed;

    /// <summary>The font of this name, else the first that there is.</summary>
    internal SKTypeface Face(string name) => Find(name) ?? fallback.Select(Find).FirstOrDefault(face => face is not null) ?? SKTypeface.Default;

    internal SKTypeface? Match(int letter)
    {
        if (matches.TryGetValue(letter, out var known))
            return known;
        foreach (var name in fallback)
            if (Find(name) is { } face && face.ContainsGlyph(letter))
                return matches[letter] = face;
        return matches[letter] = null;
    }

    private SKTypeface? Find(string name)
    {
        if (faces.TryGetValue(name, out var known))
            return known;
        var (asset, index) = name.Split('#') is [var first, var number] && int.TryParse(number, out var n) ? (first, n) : (name, 0);
        using var file = open(asset);
        var face = file is null ? null : SKTypeface.FromStream(file, index);
        if (face is null)
            warn($"there is no font \"{name}\"; another takes its place");
        return faces[name] = face;
    }
}
