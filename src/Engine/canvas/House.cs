using SkiaSharp;

namespace Quorvex;

/// <summary>The look that graphics share: theme, drawings, fonts and text. One for the whole process.</summary>
public static class House
{
    public static Theme Theme { get; private set; } = new();
    public static Artwork Art { get; private set; } = null!;
    public static Fonts Fonts { get; private set; } = null!;
    public static ITextRenderer Text { get; private set; } = null!;

    /// <param name="theme">The theme file.</param>
    /// <param name="openDrawing">Gives the file of a drawing such as "icons/gold".</param>
    /// <param name="openFont">Gives the file of a font.</param>
    public static void Open(Theme theme, Func<string, Stream?> openDrawing, Func<string, Stream?> openFont)
    {
        Theme = theme;
        Art = new Artwork(theme, openDrawing, Log.Warning);
        Fonts = new Fonts(openFont, Log.Warning) { Fallback = theme.Fallback };
        Text = new TextRenderer(theme, Fonts, Art);
        Fonts.Changed += LayoutTree.MarkAll;
    }

    /// <summary>
    /// Paints a little of everything for nobody, which takes a quarter of a second the first time: time that another
    /// thread has while the window opens.
    /// </summary>
    public static void Warm()
    {
        using var bitmap = new SKBitmap(64, 64);
        using var canvas = new SKCanvas(bitmap);
        IPicture text = Text.Lay("0", TextStyle.Of(Theme.Look("title"), Theme), new(float.PositiveInfinity));
        text.Paint(canvas, default);
        (Art.Sprite("panels/button") as IPicture)?.Paint(canvas, new SKSize(64, 64));
    }
}
