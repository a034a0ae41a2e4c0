using SkiaSharp;

namespace Quorvex;

/// <summary>Makes flat drawings look like enamel pins: ink contour, clean gradients, light from above.</summary>
internal sealed class HousePainter(Theme theme)
{
    /// <summary>Paints a drawing into the box from (0, 0) to the size.</summary>
    /// <param name="stretch">Panels get longer in their middle; all else is scaled.</param>
    public void Paint(SKCanvas canvas, Drawing drawing, SKSize size, bool stretch)
    {
        using var restore = new SKAutoCanvasRestore(canvas);
        canvas.Concat(Placement(drawing, size, stretch));
        if (drawing.Cut)
            canvas.ClipRect(SKRect.Create(drawing.Frame.Location, stretch ? size : drawing.Frame.Size), antialias: true);

        var growth = Growth(drawing, size, stretch);
        var castsShade = drawing.Frame.Width > 100; // icons are too small for it
        foreach (var group in drawing.Groups)
        {
            foreach (var shape in group)
                if (FinishOf(shape).Line > 0)
                {
                    using var part = shape.Outline(growth);
                    PaintContour(canvas, part);
                }
            foreach (var shape in group)
                if (shape.Colours.Length > 0)
                {
                    using var part = shape.Outline(growth);
                    PaintShape(canvas, shape, part, castsShade);
                }
        }
    }

    /// <summary>The box that a painted drawing covers: shadows and glows reach beyond its frame.</summary>
    public SKRect Ink(Drawing drawing, SKSize size, bool stretch)
    {
        if (drawing.Cut)
            return SKRect.Create(size);
        var (ink, growth) = (SKRect.Empty, Growth(drawing, size, stretch));
        foreach (var group in drawing.Groups)
            foreach (var shape in group)
            {
                if (shape.Colours.Length == 0)
                    continue;
                using var part = shape.Outline(growth);
                var (box, contour) = (part.Bounds, FinishOf(shape).Line > 0 ? theme.Line * 1.5f : 0);
                box.Inflate(contour + shape.Blur * 2.6f, contour + shape.Blur * 2.6f);
                ink = ink.IsEmpty ? box : SKRect.Union(ink, box);
            }
        return Placement(drawing, size, stretch).MapRect(ink);
    }

    /// <summary>Where a shape of a frame lies once it is painted: the opening, or the place of the picture behind it.</summary>
    public static SKPath Place(Drawing drawing, Shape shape, SKSize size)
    {
        var path = shape.Outline(SKSize.Empty);
        path.Transform(Placement(drawing, size, stretch: false));
        return path;
    }

    private static SKSize Growth(Drawing drawing, SKSize size, bool stretch) => stretch ? size - drawing.Frame.Size : SKSize.Empty;

    private static SKMatrix Placement(Drawing drawing, SKSize size, bool stretch)
    {
        var (frame, move) = (drawing.Frame, SKMatrix.CreateTranslation(-drawing.Frame.Left, -drawing.Frame.Top));
        if (stretch)
            return move;
        var (across, down) = (size.Width / frame.Width, size.Height / frame.Height);
        if (!drawing.Sliced)
            return move.PostConcat(SKMatrix.CreateScale(across, down));
        var scale = MathF.Max(across, down);
        return move.PostConcat(SKMatrix.CreateScaleTranslation(
            scale, scale, (size.Width - frame.Width * scale) / 2, (size.Height - frame.Height * scale) / 2));
    }

    private Finish FinishOf(Shape shape) => theme.Finishes.GetValueOrDefault(shape.Finish) ?? theme.Finishes["normal"];

    // The contours of a group come before all its parts and so melt into one; a second, lower one gives weight.
    private void PaintContour(SKCanvas canvas, SKPath part)
    {
        canvas.Stroke(part, theme.Line * 2, theme.InkColour);
        canvas.Translate(0, theme.Line / 2);
        canvas.Stroke(part, theme.Line * 2, theme.InkColour);
        canvas.Translate(0, -theme.Line / 2);
    }

    private void PaintShape(SKCanvas canvas, Shape shape, SKPath part, bool castsShade)
    {
        var finish = FinishOf(shape);
        if (finish.Line > 0)
            canvas.Stroke(part, theme.Line * finish.Line, theme.InkColour);
        canvas.Fill(part, shape.Colours, shape.Blur);
        if (finish.Rim == 0)
            return;
        using var restore = new SKAutoCanvasRestore(canvas);
        canvas.ClipPath(part, antialias: true);
        TintEdge(canvas, part, -finish.Rim / 4, -finish.Rim * 1.15f, theme.InkColour, finish.Dark);
        TintEdge(canvas, part, finish.Rim / 4, finish.Rim, SKColors.White, finish.Light);
        var (width, height) = (part.Bounds.Width, part.Bounds.Height);
        if (castsShade && width > 26 && height > 22)
            TintEdge(canvas, part, -MathF.Min(22, width * 0.17f), -MathF.Min(12, height * 0.09f), theme.ShadeColour, finish.Shade);
    }

    /// <summary>Tints the strip that a part leaves free when it moves by (x, y).</summary>
    private static void TintEdge(SKCanvas canvas, SKPath part, float x, float y, SKColor colour, float opacity)
    {
        if (opacity == 0)
            return;
        using var restore = new SKAutoCanvasRestore(canvas);
        canvas.Translate(x, y);
        canvas.ClipPath(part, SKClipOperation.Difference, antialias: true);
        canvas.DrawColor(colour.WithAlpha((byte)(opacity * 255)), SKBlendMode.SrcOver);
    }
}
