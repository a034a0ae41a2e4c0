/*
 * Draws rows that TextRenderer has already placed, and tells how much space their ink needs. Paint
 * makes one pass for contours and one for faces; TextLayout can also ask for either pass alone.
 * Both passes turn a run's glyphs into a short-lived font and blob, positioned from the row's left
 * edge and baseline.
 */
using SkiaSharp;

namespace Quorvex;

/// <summary>Paints laid out text: first all contours, then all faces, or each contour would cover its neighbour's face.</summary>
/// <param name="size">Size of the text's main part.</param>
/// <param name="contour">Width of the ink around the letters, as a part of their size.</param>
internal sealed class TextPainter(Theme theme, float size, float contour)
{
    public float EmptyHeight => size * TextRenderer.Pitch;

    /// <summary>
    /// ToRow gives a weight only to runs in the "display" font, so a run in another font reports 0.
    /// </summary>
    public float Spacing(TextRun run) => run.Weight > 0 ? run.Size * theme.Letters.Spacing : 0;

    public SKRect Ink(SKRect box)
    {
        // Leaves room for the contour and a margin: at size 40 and contour 0.1 the box grows by 10
        // at each side and by 8 above and below.
        box.Inflate(size * (contour + 0.15f), size * (contour + 0.1f));
        // The lower copy of the contour reaches further down, so only the bottom edge moves.
        box.Bottom += size * theme.Letters.Drop;
        return box;
    }

    public void Paint(SKCanvas canvas, IReadOnlyList<TextRow> rows)
    {
        PaintContours(canvas, rows);
        PaintFaces(canvas, rows);
    }

    public void PaintContours(SKCanvas canvas, IReadOnlyList<TextRow> rows)
    {
        if (contour == 0)
            return;
        using var pen = Brush.Pen(1);
        pen.Color = theme.InkColour;
        foreach (var row in rows)
            foreach (var run in row.Runs)
                if (run.Icon is null && !IsColoured(run.Face))
                {
                    using var font = Font(run);
                    using var letters = Letters(run, font);
                    // A stroke is centred on the outline, so only half of it shows outside and the
                    // contour counts twice. At size 40, weight 0.05 and contour 0.1 it is 10 wide:
                    // 5 outside, of which the face's own stroke covers 1.
                    pen.StrokeWidth = run.Size * (run.Weight + contour * 2);
                    canvas.DrawText(letters, row.Left, row.Baseline + run.Size * theme.Letters.Drop, pen);
                    canvas.DrawText(letters, row.Left, row.Baseline, pen);
                }
    }

    public static void PaintFaces(SKCanvas canvas, IReadOnlyList<TextRow> rows)
    {
        using var paint = Brush.Pen(0);
        foreach (var row in rows)
            foreach (var run in row.Runs)
            {
                if (run.Icon is not null)
                {
                    PaintIcon(canvas, row, run);
                    continue;
                }
                using var font = Font(run);
                using var letters = Letters(run, font);
                (paint.Color, paint.StrokeWidth) = (run.Colour, run.Size * run.Weight);
                // One paint serves all runs, so the style has to be set again for each.
                paint.Style = run.Weight > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
                canvas.DrawText(letters, row.Left, row.Baseline, paint);
            }
    }

    private static void PaintIcon(SKCanvas canvas, TextRow row, TextRun run)
    {
        using var restore = new SKAutoCanvasRestore(canvas);
        // At size 40 and width 50 the icon's top is 39 above the baseline and its middle 14 above
        // it.
        canvas.Translate(row.Left + run.Left, row.Baseline - run.Size * 0.35f - run.Width / 2); // centred on the capitals
        run.Icon!.Paint(canvas, new SKSize(run.Width, run.Width));
    }

    private static SKFont Font(TextRun run) =>
        new(run.Face, run.Size) { Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None };

    private static SKTextBlob Letters(TextRun run, SKFont font)
    {
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun(run.Glyphs, font, run.Places);
        return builder.Build()!;
    }

    /// <summary>
    /// Looks for a CBDT or COLR table by its tag, packed with the first letter in the highest byte.
    /// PaintContours passes over fonts that have one.
    /// </summary>
    private static bool IsColoured(SKTypeface face) =>
        face.GetTableSize(('C' << 24) | ('B' << 16) | ('D' << 8) | 'T') > 0 || face.GetTableSize(('C' << 24) | ('O' << 16) | ('L' << 8) | 'R') > 0;
}
