/*
 * Turns marked-up text into measured rows that fit a room, and keeps the results. Lay tries the
 * text at full size, then smaller, wrapped or cut as its style allows. Each try is a Key that Find
 * looks up in two generations of layouts and hands to Build when neither has it. Build lets
 * RichTextKit break the lines in LayBlock, then sets them on the renderer's own pitch and aligns
 * them. The finished TextLayout gets a TextPainter for the drawing.
 */
using System.Numerics;
using SkiaSharp;
using Topten.RichTextKit;

namespace Quorvex;

/// <summary>Lays text out with HarfBuzz and RichTextKit, and paints it in the house's look.</summary>
public sealed class TextRenderer : ITextRenderer
{
    // Rows stand on a fixed pitch: by their fonts' own heights, one Arabic word would push them apart.
    internal const float Pitch = 1.34f, Baseline = 1.02f;
    /// <summary>
    /// How many layouts the recent generation takes before it becomes the older one, so up to twice
    /// as many are held.
    /// </summary>
    private const int Kept = 500;

    private readonly Theme theme;
    private readonly Fonts fonts;
    private readonly Artwork art;
    private readonly FaceMapper mapper = new();
    private Dictionary<Key, TextLayout> recent = [], older = [];
    private readonly Dictionary<TextStyle, DigitStrip> strips = [];

    public TextRenderer(Theme theme, Fonts fonts, Artwork art)
    {
        (this.theme, this.fonts, this.art) = (theme, fonts, art);
        // This is a static setting of RichTextKit: the renderer made last decides the fallback
        // fonts for the whole process.
        FontFallback.CharacterMatcher = new FontMatcher(fonts);
        // Kept layouts hold typefaces and glyph numbers from the fonts as they were, so they must
        // be built anew.
        fonts.Changed += () =>
        {
            recent.Clear();
            older.Clear();
            strips.Clear();
        };
    }

    public TextLayout Lay(string text, TextStyle style, Vector2 room)
    {
        // Without a width only line breaks in the text itself make rows, so this may have more
        // than one.
        var natural = Find(new(text, style, float.PositiveInfinity, 1, int.MaxValue));
        if (Fits(natural, room))
            return natural;

        // A Shrink above 1 counts as 1, so the loop for wrapped text runs at least once.
        var smallest = MathF.Min(1, style.Shrink);
        if (!style.Wrap)
        {
            // Rounds down to steps of 0.02, so the text stays within the width and similar rooms
            // share a layout: 300 of 310 gives 0.96. Only the width counts here.
            var scale = MathF.Floor(MathF.Min(room.X / natural.Size.X, 1) * 50) / 50;
            // Below the smallest scale the text is held to the room's width and its natural number
            // of rows, so what is left over gets cut.
            return scale >= smallest
                ? Find(new(text, style, float.PositiveInfinity, scale, int.MaxValue))
                : Find(new(text, style, MathF.Max(room.X, 1), smallest, Math.Max(1, natural.LineCount)));
        }

        // With a Shrink of 0.85 this tries 1, 0.95, 0.9 and 0.85. The 0.001 keeps rounding errors
        // from losing the last step.
        for (var scale = 1f; scale >= smallest - 0.001f; scale -= 0.05f)
            if (Find(new(text, style, MathF.Max(room.X, 1), scale, int.MaxValue)) is var wrapped && Fits(wrapped, room))
                return wrapped;
        // Nothing fitted, so the rows are counted and the rest is cut. The extra 0.4 lets the last
        // row stand out a little: at size 30, scale 0.85 and a height of 95 there are 3 rows,
        // without it 2.
        var rows = (int)((room.Y + style.Size * 0.4f) / (style.Size * smallest * Pitch));
        return Find(new(text, style, MathF.Max(room.X, 1), smallest, Math.Max(1, rows)));
    }

    public DigitStrip? Digits(string text, TextStyle style)
    {
        if (!DigitStrip.CanShow(text))
            return null;
        // One strip serves a style. Its letters go through Lay with endless room, so they keep
        // their full size and are cached like other texts.
        if (!strips.TryGetValue(style, out var strip))
            strips[style] = strip = new DigitStrip(letter => Lay(letter, style with { Markup = false }, new(float.PositiveInfinity)));
        return strip;
    }

    // A row may stand a little out of its room: most of what is above and below its letters is air.
    private static bool Fits(TextLayout text, Vector2 room) =>
        text.Size.X <= room.X + 0.5f && text.Size.Y - text.Size.Y / text.LineCount * 0.3f <= room.Y;

    // What has not been asked for while the next hundreds of texts came is forgotten.
    private TextLayout Find(Key key)
    {
        if (recent.TryGetValue(key, out var layout))
            return layout;
        // A layout found here is also put into recent below, so it outlives the next swap.
        if (!older.TryGetValue(key, out layout))
            layout = Build(key);
        if (recent.Count >= Kept)
        {
            (older, recent) = (recent, []);
            // Strips have no limit of their own, so they are emptied along with the old
            // generation.
            strips.Clear();
        }
        return recent[key] = layout;
    }

    /// <summary>
    /// Runs for Build and again when a TextLayout needs a caret or a hit test. Both runs must break
    /// the rows alike, so the result may depend on nothing that can change while the layout is in
    /// use.
    /// </summary>
    private TextBlock LayBlock(Key key)
    {
        var block = new TextBlock { FontMapper = mapper, Alignment = TextAlignment.Left };
        foreach (var span in Markup.Read(key.Text, key.Style, theme, art.FindIcon))
            block.AddText(span.Text, ToRun(span, key.Scale));
        if (float.IsFinite(key.Width))
            block.MaxWidth = key.Width;
        if (key.Rows < int.MaxValue)
            block.MaxLines = key.Rows;
        block.Layout();
        if (key.Style.Markup) // what players type stays where they see it come
            KeepCompany(block);
        return block;
    }

    /// <summary>No word stands alone in the last row: the rows get narrower as long as they do not get more.</summary>
    private static void KeepCompany(TextBlock block)
    {
        // Needs a finished layout with a width limit and at least two rows. A cut text is left
        // alone.
        if (block.MaxWidth is not { } width || block.Truncated || block.Lines.Count < 2 || !IsLonely(block))
            return;
        var rows = block.Lines.Count;
        // Narrows in steps of 5 percent down to about half and stops once the last row is long
        // enough. A step that adds a row or splits a word brings back the full width, as no
        // earlier step had helped.
        for (var part = 0.95f; part > 0.5f && IsLonely(block); part -= 0.05f)
        {
            block.MaxWidth = width * part;
            block.Layout();
            if (block.Lines.Count == rows && !IsWordBroken(block))
                continue;
            block.MaxWidth = width;
            block.Layout();
            return;
        }
    }

    /// <summary>
    /// With a widest row of 300, a last row of 90 is lonely and one of 100 is not.
    /// </summary>
    private static bool IsLonely(TextBlock block) => block.Lines[^1].Width < block.MeasuredWidth / 3;

    private static bool IsWordBroken(TextBlock block)
    {
        // Compares the last character of a row with the first of the next. A space or hyphen
        // between them means that the word is whole.
        for (var i = 1; i < block.Lines.Count; i++)
            if (block.Lines[i - 1].Runs is [.., { CodePoints: { Length: > 0 } before }] && block.Lines[i].Runs is [{ CodePoints: { Length: > 0 } after }, ..] &&
                IsPartOfWord(before[before.Length - 1]) && IsPartOfWord(after[0]))
                return true;
        return false;
    }

    /// <summary>From the Chinese letters on, rows may end anywhere.</summary>
    private static bool IsPartOfWord(int letter) => letter < 0x2E80 && char.IsLetterOrDigit((char)letter);

    private TextLayout Build(Key key)
    {
        var (style, block) = (key.Style, LayBlock(key));
        var rows = new TextRow[block.Lines.Count];
        var size = Vector2.Zero;
        for (var i = 0; i < rows.Length; i++)
        {
            // The height so far is the top of the next row.
            rows[i] = ToRow(block.Lines[i], size.Y, style.Size * key.Scale);
            size = new(MathF.Max(size.X, rows[i].Width), size.Y + rows[i].Height);
        }
        // In a text read from right to left, Left means the side where reading starts, so it is
        // mirrored. Rows align within the widest row, not the room: 200 in 300 starts at 100 for
        // right and 50 for centre.
        var align = style.Align != TextAlign.Center && IsRightToLeft(key.Text) ? Mirror(style.Align) : style.Align;
        if (align != TextAlign.Left)
            for (var i = 0; i < rows.Length; i++)
                rows[i] = rows[i] with { Left = (size.X - rows[i].Width) * (align == TextAlign.Right ? 1 : 0.5f) };

        var contour = theme.Letters.Contour * style.Contour;
        return new TextLayout(() => LayBlock(key), new TextPainter(theme, style.Size * key.Scale, contour), rows, size, block.Truncated);
    }

    private SpanStyle ToRun(TextSpan span, float scale)
    {
        var size = span.Size * scale;
        if (span.Icon is not null) // a letter of no size, spaced so that it leaves room for the icon
            return new SpanStyle(span, fonts.Face(span.Font), 0.01f, size * 1.25f, size, art.Sprite(span.Icon) as DrawnSprite ?? art.StandIn);
        var isDisplay = span.Font == "display";
        // Space would tear joined letters apart, so they get none. From a scaled size of 70 on,
        // the share drops to 0.8.
        var spacing = !isDisplay || HasJoinedLetters(span.Text) ? 0 : theme.Letters.Spacing * (size < 70 ? 1 : 0.8f);
        return new SpanStyle(span, fonts.Face(span.Font), size, spacing * size, size, null);
    }

    private TextRow ToRow(Topten.RichTextKit.TextLine line, float top, float usualSize)
    {
        var runs = new List<TextRun>();
        var (tallest, width) = (0f, 0f);
        foreach (var run in line.Runs)
        {
            // Spaces at the end of a row would count as width and push centred or right-aligned
            // rows aside.
            if (run.RunKind == FontRunKind.TrailingWhitespace || run.Style is not SpanStyle style)
                continue;
            tallest = MathF.Max(tallest, style.Size);
            // Spacing follows the last letter too and is taken off there. An icon's spacing is its
            // own width, so it stays.
            width = MathF.Max(width, run.XCoord + run.Width - (style.Icon is null ? style.LetterSpacing : 0));
            runs.Add(new TextRun(
                run.Typeface, style.Size, style.Span.Colour.ToSkia(), style.Span.Font == "display" ? theme.Letters.Weight : 0,
                run.Glyphs.ToArray(), ToPlaces(run, line), run.XCoord, run.Width, style.Icon, style.Span.Link));
        }
        // An empty row has no run to measure and takes the text's usual size, so it keeps its
        // height.
        if (tallest == 0)
            tallest = usualSize;
        // A tallest size of 30 gives a height of 40.2 and a baseline 30.6 below the top.
        return new TextRow(0, top, tallest * Pitch, top + tallest * Baseline, width, [.. runs]);
    }

    /// <summary>
    /// Makes heights count from the baseline, because the rows get new tops here. What remains is
    /// the offset of single glyphs, such as raised marks.
    /// </summary>
    private static SKPoint[] ToPlaces(FontRun run, Topten.RichTextKit.TextLine line)
    {
        var places = run.GlyphPositions.ToArray();
        for (var i = 0; i < places.Length; i++)
            places[i].Y -= line.YCoord + line.BaseLine;
        return places;
    }

    private static bool HasJoinedLetters(string text) =>
        text.AsSpan().IndexOfAnyInRange('\u0600', '\u0DFF') >= 0 || text.AsSpan().IndexOfAnyInRange('\uFB50', '\uFEFC') >= 0;

    /// <summary>
    /// The first letter decides; digits and signs before it are passed over. A text without letters
    /// reads from left to right.
    /// </summary>
    private static bool IsRightToLeft(string text)
    {
        foreach (var letter in text)
            if (char.IsLetter(letter))
                return letter is >= '\u0590' and <= '\u08FF' or >= '\uFB1D' and <= '\uFEFC';
        return false;
    }

    private static TextAlign Mirror(TextAlign align) => align == TextAlign.Left ? TextAlign.Right : TextAlign.Left;

    /// <summary>
    /// Whatever changes a layout from call to call has to be in here, or Find returns one made for
    /// something else.
    /// </summary>
    private readonly record struct Key(string Text, TextStyle Style, float Width, float Scale, int Rows);

    /// <summary>
    /// The cast holds because LayBlock adds text with no other kind of style.
    /// </summary>
    private sealed class FaceMapper : FontMapper
    {
        public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => ((SpanStyle)style).Face;
    }

    /// <summary>
    /// Chooses by the character alone; the family, weight and slant asked for are ignored.
    /// </summary>
    private sealed class FontMatcher(Fonts fonts) : ICharacterMatcher
    {
        public SKTypeface? MatchCharacter(
            string familyName, int weight, int width, SKFontStyleSlant slant, string[] bcp47, int character) => fonts.Match(character);
    }
}
