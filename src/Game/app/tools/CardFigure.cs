namespace Quorvex.Game;

/// <summary>
/// The figure on a card. Its node covers the window of the card's frame: sides and feet are cut off there, the head may reach
/// beyond the top.
/// </summary>
public sealed class CardFigure : Graphic
{
    private static long lastRenewal;

    /// <summary>On a stage no frame cuts off what is broader than a card.</summary>
    [Slot] private bool m_IsWhole;

    private Texture? picture;
    private float paintedScale;

    /// <summary>How many times finer it is painted than its node is large, for cards that are scaled up.</summary>
    public int Detail
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Paint();
        }
    } = 1;

    /// <summary>The name of the figure, empty for none. It is painted here, when its card first comes up.</summary>
    public string Figure
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Paint();
        }
    } = "";

    protected override void Draw(Painter painter, Rect box)
    {
        // In a window that has grown, one card a frame gets as sharp as the rest.
        if (paintedScale != Canvas.PageScale && lastRenewal != Clock.Frame)
        {
            lastRenewal = Clock.Frame;
            Paint();
        }
        if (picture is not { } texture)
            return;
        // The layer is larger than the card all around, and lies a little higher.
        const float Side = (CardPicture.Overhang - 1) / 2, Below = Side - CardPicture.Lift, Above = Side + CardPicture.Lift;
        if (m_IsWhole)
        {
            var size = box.Size * CardPicture.Overhang;
            painter.Draw(texture, new(box.X - box.Width * Side, box.Y - box.Height * Below, size.X, size.Y), new Rect(0, 0, texture.Width, texture.Height), Color);
            return;
        }
        var (width, height) = (texture.Width / CardPicture.Overhang, texture.Height / CardPicture.Overhang);
        painter.Draw(texture, box with { Height = box.Height * (1 + Above) },
            new Rect(width * Side, height * Below, width, texture.Height - height * Below), Color);
    }

    private void Paint()
    {
        paintedScale = Canvas.PageScale;
        var scale = paintedScale * Detail;
        picture = Figure.Length == 0 ? null
            : World.Card(Figure, (int)MathF.Ceiling(Rectangle.Size.X * scale), (int)MathF.Ceiling(Rectangle.Size.Y * scale));
    }
}
