using System.Numerics;

namespace Quorvex;

/// <summary>Shows a texture, such as a camera's picture or one that code has painted.</summary>
public sealed class RawImage : Graphic
{
    private Texture? texture;

    public Texture? Texture
    {
        get => texture;
        set
        {
            texture = value;
            LayoutTree.Mark(Node);
        }
    }

    /// <summary>The part to show, as fractions of the texture from its bottom left.</summary>
    public Rect Part { get; set; } = new(0, 0, 1, 1);

    protected internal override void Draw(Painter painter, Rect box)
    {
        if (texture is not { Width: var width, Height: var height })
            return;
        var pixels = new Rect(Part.X * width, Part.Y * height, Part.Width * width, Part.Height * height);
        painter.Draw(texture, box, pixels, Color);
    }

    protected internal override Vector2? Wish(float width) => texture is null ? null : new(texture.Width, texture.Height);
}
