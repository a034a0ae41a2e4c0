using SkiaSharp;

namespace Quorvex;

/// <summary>
/// The fonts of the process, and one ordered list of those that stand in for missing letters. The system's own fonts are
/// never asked, so every machine shows the same.
/// </summary>
public sealed class Fonts
{
    private readonly Theme theme;
    private readonly Func<string, SKData?> open;
    private readonly Action<string> warn;
    private readonly Dictionary<string, Font> fonts = [];
    private readonly Dictionary<string, SKData?> files = [];
    private readonly Dictionary<int, SKTypeface?> matches = [];
    private Font[] fallback;

    /// <param name="theme">Names the fonts; "NotoSansCJK-Bold#2" is the third face of a file that holds several.</param>
    /// <param name="open">Gives the file of a font, null when there is none.</param>
    /// <param name="warn">Gets one line for each font that is missing or damaged.</param>
    public Fonts(Theme theme, Func<string, SKData?> open, Action<string> warn)
    {
        (this.theme, this.open, this.warn) = (theme, open, warn);
        fallback = [.. theme.Fallback.Select(Find)];
    }

    /// <summary>Asked in this order for letters that a text's own font lacks; may change at run time, with the language.</summary>
    public IReadOnlyList<Font> Fallback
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

    /// <summary>Texts that were laid out before hold no longer.</summary>
    public event Action? Changed;

    /// <summary>Grows with every change of the order.</summary>
    internal int Version { get; private set; }

    /// <summary>The font for a use such as "display", else the first that there is.</summary>
    internal SKTypeface Face(string use) =>
        Find(use).Face ?? fallback.Select(font => font.Face).FirstOrDefault(face => face is not null) ?? SKTypeface.Default;

    internal SKTypeface? Match(int letter)
    {
        if (matches.TryGetValue(letter, out var known))
            return known;
        foreach (var font in fallback)
            if (font.Face is { } face && Has(face, letter))
                return matches[letter] = face;
        return matches[letter] = null;
    }

    private static bool Has(SKTypeface face, int letter)
    {
        using var font = new SKFont(face);
        return font.ContainsGlyph(letter);
    }

    private Font Find(string name)
    {
        if (!fonts.TryGetValue(name, out var font))
            fonts[name] = font = new Font(name, () => Open(theme.Fonts.GetValueOrDefault(name, name)));
        return font;
    }

    private SKTypeface? Open(string name)
    {
        var (asset, index) = name.Split('#') is [var first, var number] && int.TryParse(number, out var n) ? (first, n) : (name, 0);
        if (!files.TryGetValue(asset, out var data))
            files[asset] = data = open(asset);
        var face = data is null ? null : SKTypeface.FromData(data, index);
        if (face is null)
            warn($"there is no font \"{asset}\"; another takes its place");
        return face;
    }
}
