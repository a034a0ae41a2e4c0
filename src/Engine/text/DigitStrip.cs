using System.Buffers;
using SkiaSharp;

namespace Quorvex;

/// <summary>
/// Letters of changing numbers, each baked once: a picture for every number would be baked at every change.
/// </summary>
public sealed class DigitStrip
{
    private const string Letters = "0123456789 .,+-/:%x";
    private static readonly SearchValues<char> Known = SearchValues.Create(Letters);
    private readonly Letter[] letters;
    private readonly float digitWidth;

    internal DigitStrip(Func<string, TextLayout> lay)
    {
        letters = [.. Letters.Select(letter => new Letter(lay(letter.ToString())))];
        letters[Letters.IndexOf(' ')] = letters[Letters.IndexOf(' ')] with { Width = letters[0].Width / 2 };
        digitWidth = letters.Take(10).Max(letter => letter.Width);
    }

    public static bool CanShow(string text) => text.Length is > 0 and < 20 && !text.AsSpan().ContainsAnyExcept(Known);

    public float Height => letters[0].Text.Size.Y;

    public float Measure(string text)
    {
        var width = 0f;
        foreach (var letter in text)
            width += Advance(text, letter);
        return width;
    }

    /// <summary>Ticking clocks give all digits the same room, other numbers their own.</summary>
    internal float Advance(string text, char letter) =>
        char.IsAsciiDigit(letter) && text.Contains(':') ? digitWidth : letters[Letters.IndexOf(letter)].Width;

    /// <summary>Moves a narrow digit to the middle of its room.</summary>
    internal float Indent(string text, char letter) => (Advance(text, letter) - letters[Letters.IndexOf(letter)].Width) / 2;

    internal IPicture Contour(char letter) => letters[Letters.IndexOf(letter)].Contour;

    internal IPicture Face(char letter) => letters[Letters.IndexOf(letter)].Face;

    private sealed record Letter(TextLayout Text)
    {
        public float Width { get; init; } = Text.Size.X + Text.Spacing;
        public IPicture Contour { get; } = new Layer(Text, contour: true);
        public IPicture Face { get; } = new Layer(Text, contour: false);
    }

    private sealed class Layer(TextLayout text, bool contour) : IPicture
    {
        public bool IsText => true;

        public SKRect Ink(SKSize size) => ((IPicture)text).Ink(size);

        public void Paint(SKCanvas canvas, SKSize size) => text.PaintLayer(canvas, contour);
    }
}
