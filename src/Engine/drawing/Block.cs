using SkiaSharp;

namespace Quorvex;

/// <summary>A white square, for areas of one colour.</summary>
internal sealed class Block : IPicture
{
    public const int Side = 8;
    public static readonly Block Picture = new();

    public SKRect Ink(SKSize size) => new(0, 0, Side, Side);

    public void Paint(SKCanvas canvas, SKSize size) => canvas.Clear(SKColors.White);
}
