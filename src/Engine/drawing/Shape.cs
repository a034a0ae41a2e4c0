using SkiaSharp;

namespace Quorvex;

/// <summary>
/// One outline of a drawing. Several colours, from top to foot, make it a part; one makes it a plain detail.
/// </summary>
internal sealed class Shape(ShapeOutline outline, SKMatrix placement, float strokeWidth)
{
    public string? Id { get; init; }
    public required SKColor[] Colours { get; init; }
    public required string Finish { get; init; }
    public float Blur { get; init; }

    public bool IsBare => Finish == "bare";

    /// <summary>The shape as it lies in the drawing, which has grown by this much in its middle. The path is the caller's own.</summary>
    public SKPath Outline(SKSize growth)
    {
        if (growth != SKSize.Empty)
            return Build(growth);
        if (ungrown is null)
        {
            var built = Build(growth);
            _ = built.Bounds; // worked out here, so that several threads may copy the path
            if (Interlocked.CompareExchange(ref ungrown, built, null) is not null)
                built.Dispose();
        }
        return new(ungrown);
    }

    private SKPath? ungrown;

    private SKPath Build(SKSize growth)
    {
        var path = outline.Build(growth);
        if (strokeWidth > 0)
        {
            using var pen = Brush.Pen(strokeWidth);
            if (pen.GetFillPath(path) is { } stroke)
            {
                path.Dispose();
                path = stroke;
            }
        }
        path.Transform(placement);
        return path;
    }
}

/// <summary>Where a shape's line runs before it is placed: a free path, or a box with round corners.</summary>
internal readonly record struct ShapeOutline(string? Path, SKRect Box, float RadiusX, float RadiusY, SKPoint Middle)
{
    public SKPath Build(SKSize growth)
    {
        if (Path is not null)
        {
            var path = SKPath.ParseSvgPathData(Path) ?? throw new FormatException("the path cannot be read");
            var middle = new SKPoint(path.Bounds.MidX, path.Bounds.MidY);
            path.Offset(Pull(middle, growth) - middle);
            return path;
        }

        var (start, end) = (Pull(Box.Location, growth), Pull(new(Box.Right, Box.Bottom), growth));
        using var box = new SKPathBuilder();
        box.AddRoundRect(new SKRect(start.X, start.Y, end.X, end.Y), RadiusX, RadiusY);
        return box.Detach();
    }

    // What lies beyond the middle keeps its distance to the far side, so boxes get longer and all else moves.
    private SKPoint Pull(SKPoint point, SKSize growth) => new(
        point.X > Middle.X ? point.X + growth.Width : point.X,
        point.Y > Middle.Y ? point.Y + growth.Height : point.Y);
}
