using SkiaSharp;

namespace Quorvex;

/// <summary>The few strokes that every picture is made of.</summary>
internal static class Brush
{
    public static SKPaint Pen(float width) => new()
    {
        IsAntialias = true,
        Style = SKPaintStyle.Stroke,
        StrokeWidth = width,
        StrokeCap = SKStrokeCap.Round,
        StrokeJoin = SKStrokeJoin.Round,
    };

    public static void Stroke(this SKCanvas canvas, SKPath path, float width, SKColor colour)
    {
        using var pen = Pen(width);
        pen.Color = colour;
        canvas.DrawPath(path, pen);
    }

    /// <summary>Fills with a gradient that runs from the top of the shape to its foot.</summary>
    public static void Fill(this SKCanvas canvas, SKPath path, SKColor[] colours, float blur = 0)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = colours[0] };
        using var soft = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
        paint.MaskFilter = soft;
        using var gradient = colours.Length > 1 ? Gradient(path.Bounds, colours) : null;
        if (gradient is not null)
            (paint.Color, paint.Shader) = (SKColors.Black, gradient); // the paint's own alpha would thin the gradient
        canvas.DrawPath(path, paint);
    }

    private static SKShader Gradient(SKRect box, SKColor[] colours) =>
        SKShader.CreateLinearGradient(new(0, box.Top), new(0, box.Bottom), colours, SKShaderTileMode.Clamp);
}
