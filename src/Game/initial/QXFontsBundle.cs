namespace Quorvex.Game;

/// <summary>
/// Fonts that a content server has sent, as a new language needs them. One is named after its language, as in "NotoSans@ja_jp"; the
/// program's own lie beside it and need no bundle.
/// </summary>
public sealed class QXFontsBundle : DataAsset
{
    public Font[] Fonts = [];

    /// <summary>Each takes the place of the one that the language had.</summary>
    public void Apply()
    {
        var fallback = Assets.Fonts.Fallback.ToList();
        foreach (var font in Fonts)
        {
            if (font.Name.Split('@', 2) is not [_, { Length: > 0 } locale])
                continue;
            var own = fallback.FindIndex(known => known.Name.EndsWith(locale, StringComparison.Ordinal));
            if (own < 0)
                fallback.Add(font);
            else
                fallback[own] = font;
        }
        Assets.Fonts.Fallback = fallback;
    }
}
