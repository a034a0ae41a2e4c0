using System.Numerics;

namespace Quorvex;

/// <summary>Shows a sprite over its whole rectangle; without one it draws nothing.</summary>
public sealed class Image : Graphic
{
    /// <summary>Nobody sees a scene stretched by so little.</summary>
    private const float WideShape = 1.1f;

    private Sprite? sprite, over;
    private string look = "";

    /// <summary>Takes sprite and zoom from a look of the theme.</summary>
    public string Look
    {
        get => look;
        set
        {
            look = value;
            if (Assets.Theme.Look(value) is { Sprite: { } name } shown)
                (Sprite, Zoom) = (Assets.Art.Sprite(name), shown.Zoom);
        }
    }

    public Sprite? Sprite { get => sprite; set => Set(ref sprite, value); }

    /// <summary>Shown in the sprite's place while it is set.</summary>
    public Sprite? Override { get => over; set => Set(ref over, value); }

    /// <summary>Draws a panel's corners and lines this many times larger.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>The share that is shown, 0 to 1: for progress bars.</summary>
    public float Fill { get; set; } = 1;
    public FillFrom FillFrom { get; set; }

    /// <summary>Keeps the sprite's proportions inside the rectangle.</summary>
    public bool KeepShape { get; set; }

    /// <summary>
    /// It has no gap: where it fills the window, the pages behind need not be drawn. In wide windows it keeps its shape and goes on
    /// at both sides.
    /// </summary>
    public bool Covers { get; set; }

    protected internal override void Draw(Painter painter, Rect box)
    {
        if ((over ?? State ?? sprite) is not { } shown || Fill <= 0)
            return;
        if (KeepShape)
        {
            var size = shown.Size * MathF.Min(box.Width / shown.Size.X, box.Height / shown.Size.Y);
            box = new(box.Center.X - size.X / 2, box.Center.Y - size.Y / 2, size.X, size.Y);
        }
        if (Covers)
            painter.Cover(box, Color);
        if (Covers && shown is DrawnSprite { Stretches: false, IsScene: false } scene && box.Width / box.Height > scene.Size.X / scene.Size.Y * WideShape)
            painter.DrawMirrored(scene, box, Color * Tint);
        else
            painter.Draw(shown, box, Color * Tint, Zoom, MathF.Min(Fill, 1), FillFrom);
    }

    protected internal override Vector2? Wish(float width) => (over ?? sprite)?.Size * Zoom;

    /// <summary>What a control shows in its present state.</summary>
    internal Sprite? State { get; set; }
    internal Color Tint { get; set; } = Color.White;

    private void Set(ref Sprite? field, Sprite? value)
    {
        if (field == value)
            return;
        field = value;
        LayoutTree.Mark(Node);
    }
}
