using System.Numerics;
using SkiaSharp;

namespace Quorvex;

/// <summary>
/// A picture for an <see cref="Image"/>: a drawing in the house's style, or a part of a texture.
/// </summary>
public abstract class Sprite
{
    public string Name { get; set; } = "";

    /// <summary>Natural size in canvas units.</summary>
    public abstract Vector2 Size { get; }

    /// <summary>The same picture under another name.</summary>
    internal Sprite Named(string name)
    {
        var copy = (Sprite)MemberwiseClone();
        copy.Name = name;
        return copy;
    }

    /// <summary>Makes a picture of a texture; without a part it is the whole. The part's origin is the bottom left.</summary>
    public static Sprite Of(Texture texture, Rect? part = null) =>
        new TextureSprite(texture, part ?? new Rect(0, 0, texture.Width, texture.Height));
}

internal sealed class TextureSprite(Texture texture, Rect part) : Sprite
{
    public Texture Texture => texture;
    public Rect Part => part;
    public override Vector2 Size => new(part.Width, part.Height);
}

/// <summary>A drawing, perhaps painted in other colours and with pictures set into its window.</summary>
internal sealed class DrawnSprite : Sprite, IPicture
{
    private readonly HousePainter painter;
    private readonly Lazy<Drawing> drawing;
    private readonly DrawnSprite[] inside;

    public DrawnSprite(HousePainter painter, Func<Drawing> read, bool stretches, DrawnSprite[] inside)
    {
        (this.painter, this.inside, Stretches) = (painter, inside, stretches);
        drawing = new Lazy<Drawing>(read);
    }

    /// <summary>Grows in its middle and keeps corners and lines; all else is scaled.</summary>
    public bool Stretches { get; }

    public bool IsSoft => inside.Length == 0 && drawing.Value.IsSoft;

    public bool IsScene => drawing.Value.Sliced;

    public override Vector2 Size => new(drawing.Value.Frame.Width, drawing.Value.Frame.Height);

    public SKRect Ink(SKSize size) => painter.Ink(drawing.Value, size, Stretches);

    public void Paint(SKCanvas canvas, SKSize size)
    {
        painter.Paint(canvas, drawing.Value, size, Stretches);
        if (inside.Length == 0 || drawing.Value.Find("window") is not { } window || drawing.Value.Find("picture") is not { } picture)
            return;
        using var restore = new SKAutoCanvasRestore(canvas);
        using var opening = HousePainter.Place(drawing.Value, window, size);
        using var place = HousePainter.Place(drawing.Value, picture, size);
        canvas.ClipPath(opening, antialias: true);
        canvas.Translate(place.Bounds.Left, place.Bounds.Top);
        foreach (var layer in inside)
            layer.Paint(canvas, place.Bounds.Size);
    }
}
