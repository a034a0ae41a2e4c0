/*
 * Paints the pictures of sky and ground from the stage's drawings. Paint works in layers whose
 * order matters: ground, plots of stone, soft shade below the scenery, and last the light, which
 * darkens all of them together. Callers get new bitmaps, which are theirs to dispose of.
 */
using System.Numerics;
using System.Xml.Linq;
using SkiaSharp;

namespace Quorvex;

/// <summary>
/// The ground as one picture, painted once for each match: the cores stand on stone, the scenery gets contact shade.
/// </summary>
internal static class GroundPainting
{
    /// <summary>
    /// In units from the middle. The depth in Area is negative, so z = 18 maps to 0 and z = -18 to
    /// 1.
    /// </summary>
    private const int HalfWidth = 13, HalfDepth = 18;

    /// <summary>Corner and 1 / size. The picture starts at the far end.</summary>
    public static Vector4 Area { get; } = GroundMarks.AreaFrom(new(-HalfWidth, HalfDepth), new(2 * HalfWidth, -2 * HalfDepth));

    public static SKBitmap PaintSky(ArtFolder art, StageLook look)
    {
        using var sky = Painting.Read(art, look.Sky);
        return Painting.Paint((int)sky.CullRect.Width, (int)sky.CullRect.Height, canvas => canvas.DrawPicture(sky));
    }

    public static SKBitmap Paint(ArtFolder art, StageLook look, int pixelsPerCell, IEnumerable<Vector2> cores, IEnumerable<XElement> scenery)
    {
        using var ground = Painting.Read(art, look.Ground);
        using var plot = Painting.Read(art, look.Plot);
        using var light = look.IsPlainDay ? null : PaintLight(look);
        return Painting.Paint(2 * HalfWidth * pixelsPerCell, 2 * HalfDepth * pixelsPerCell, canvas =>
        {
            canvas.Clear(new SKColor(0x8D, 0xB5, 0x58));
            // From here on everything is measured in units, the blur below included.
            canvas.Scale(pixelsPerCell);
            canvas.DrawPicture(ground);
            foreach (var core in cores)
                canvas.DrawPicture(plot, core.X + HalfWidth - 2, HalfDepth - core.Y - 2);
            using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, .16f);
            using var shade = new SKPaint { Color = new(0x2E, 0x3A, 0x52, 120), MaskFilter = soft };
            foreach (var prop in scenery)
            {
                var (place, size) = (prop.Vector("at"), prop.Vector("scale", Vector3.One));
                canvas.DrawOval(place.X + HalfWidth + .1f * size.X, HalfDepth - place.Z, .55f * size.X, .42f * size.Z, shade);
            }
            // Light is null on a plain day, and the ground then keeps its painted colours.
            if (light is null)
                return;
            using var multiply = new SKPaint { BlendMode = SKBlendMode.Multiply };
            canvas.DrawImage(light, new SKRect(0, 0, 2 * HalfWidth, 2 * HalfDepth), new SKSamplingOptions(SKFilterMode.Linear), multiply);
        });
    }

    /// <summary>Light changes slowly, so a small picture of it will do.</summary>
    private static SKImage PaintLight(StageLook look)
    {
        const int pixels = 4;
        using var light = new SKBitmap(2 * HalfWidth * pixels, 2 * HalfDepth * pixels);
        for (var y = 0; y < light.Height; y++)
            for (var x = 0; x < light.Width; x++)
            {
                // Samples the middle of each pixel: the first lies at x = -12.875, z = 17.875.
                var at = look.LightAt(new((x + .5f) / pixels - HalfWidth, 0, HalfDepth - (y + .5f) / pixels));
                // Multiplying can only darken, so light above 1 counts as 1.
                var colour = Vector3.Min(at, Vector3.One) * 255;
                light.SetPixel(x, y, new SKColor((byte)colour.X, (byte)colour.Y, (byte)colour.Z));
            }
        return SKImage.FromBitmap(light);
    }
}
