using System.Numerics;

namespace Quorvex;

/// <summary>The picture on a control's face: as large as fits, in its own shape.</summary>
internal sealed class ControlIcon : Graphic
{
    private Sprite? sprite;

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            sprite = value;
            LayoutTree.Mark(Node);
        }
    }

    /// <summary>The face's tint in the control's present state.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>Left, top, right and bottom distance from the control's edge.</summary>
    public Vector4 Inset { get; set; }

    protected internal override void Draw(Painter painter, Rect box)
    {
        if (sprite is null)
            return;
        box = box.Inside(Inset);
        var size = sprite.Size * MathF.Min(box.Width / sprite.Size.X, box.Height / sprite.Size.Y);
        painter.Draw(sprite, new(box.Center.X - size.X / 2, box.Center.Y - size.Y / 2, size.X, size.Y), Color * Tint);
    }

    protected internal override Vector2? Wish(float width) => sprite is null ? null : sprite.Size + new Vector2(Inset.X + Inset.Z, Inset.Y + Inset.W);
}
