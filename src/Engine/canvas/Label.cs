using System.Numerics;

namespace Quorvex;

/// <summary>Shows a text in one of the theme's looks.</summary>
public sealed class Label : Graphic, IPointerDown, IPointerClick
{
    internal const int CountingFrames = 30;

    private string text = "", look = "note";
    private Color? color;
    private Align align = Align.Center;
    private bool wrap, markup = true;
    private float size, shrink = 0.85f;

    private TextStyle? style;
    private TextLayout? laid;
    private Vector2 laidRoom;
    private int fontsThen;
    private long lastChange;
    private bool hasChanged, isCounting;

    public string Text
    {
        get => text;
        set
        {
            if (text == (value ?? ""))
                return;
            text = value ?? "";
            hasChanged = true;
            Forget();
        }
    }

    /// <summary>The look in the theme that gives font, size, colour and contour.</summary>
    public string Look { get => look; set => Set(ref look, value); }

    /// <summary>The look's colour unless another was set.</summary>
    public override Color Color
    {
        get => color ?? Assets.Theme.Colour(Shown.Colour);
        set => Set(ref color, value == Assets.Theme.Colour(Shown.Colour) ? null : value);
    }

    /// <summary>The look's size unless another was set.</summary>
    public float FontSize { get => size > 0 ? size : Shown.Size; set => Set(ref size, value == Shown.Size ? 0 : value); }
    public Align Align { get => align; set => Set(ref align, value); }
    public bool Wrap { get => wrap; set => Set(ref wrap, value); }

    /// <summary>Off shows tags as typed: for names and messages of players.</summary>
    public bool Markup { get => markup; set => Set(ref markup, value); }

    /// <summary>How small the text may get to fit before it ends in an ellipsis.</summary>
    public float Shrink { get => shrink; set => Set(ref shrink, value); }

    /// <summary>It was last drawn with an ellipsis for what found no room.</summary>
    public bool IsCut => laid is { IsCut: true };

    /// <summary>A link in the text was tapped; tells its address. Other taps go on to what lies around.</summary>
    public Signal<string> LinkClick { get; } = new();

    /// <summary>The address of the link under a point of the node, null when there is none.</summary>
    public string? LinkAt(Vector2 point)
    {
        if (!text.Contains("<link", StringComparison.OrdinalIgnoreCase))
            return null;
        var box = Rectangle.LocalRect.Inside(Inset);
        var layout = Lay(box.Size);
        var (x, top) = Corner(layout.Size, box);
        return layout.LinkAt(new(point.X - x, top - point.Y));
    }

    void IPointerDown.OnPointerDown(PointerEvent pointer)
    {
    }

    void IPointerClick.OnPointerClick(PointerEvent pointer)
    {
        if (LinkUnder(pointer.Position) is { } link)
            LinkClick.Raise(link);
    }

    /// <summary>Left, top, right and bottom distance from the edge, where the text stands on a control.</summary>
    internal Vector4 Inset { get; set; }

    /// <summary>The theme's colour for the present state of the control that the text stands on.</summary>
    internal string? StateColour
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            style = null;
            laid = null;
        }
    }

    internal string? LinkUnder(Vector2 pixel) => Rectangle.FromScreen(pixel, out var point) ? LinkAt(point) : null;

    protected internal override void Draw(Painter painter, Rect box)
    {
        if (text.Length == 0)
            return;
        box = box.Inside(Inset);
        if (hasChanged)
        {
            isCounting = painter.Frame - lastChange < CountingFrames;
            (lastChange, hasChanged) = (painter.Frame, false);
        }
        // A number that goes on changing is drawn from its digits; once it rests it gets a picture of its own.
        isCounting &= painter.Frame - lastChange < CountingFrames;
        if (isCounting && Assets.Text.Digits(text, Style) is { } digits && digits.Measure(text) <= box.Width + 8)
        {
            var (left, upper) = Corner(new(digits.Measure(text), digits.Height), box);
            painter.Draw(digits, text, left, upper);
            return;
        }
        var layout = Lay(box.Size);
        var (x, top) = Corner(layout.Size, box);
        painter.Draw(layout, x, top);
    }

    protected internal override Vector2? Wish(float width)
    {
        if (text.Length == 0)
            return null;
        var border = new Vector2(Inset.X + Inset.Z, Inset.Y + Inset.W);
        return Assets.Text.Lay(text, Style, new(wrap ? width - border.X : float.PositiveInfinity, float.PositiveInfinity)).Size + border;
    }

    private Look Shown => Assets.Theme.Look(look);

    private TextStyle Style => style ??= TextStyle.Of(Shown, Assets.Theme) with
    {
        Colour = StateColour is null ? Color : Assets.Theme.Colour(StateColour),
        Size = FontSize,
        Align = (TextAlign)((int)align % 3),
        Wrap = wrap,
        Markup = markup,
        Shrink = shrink,
    };

    private TextLayout Lay(Vector2 room)
    {
        if (laid is null || laidRoom != room || fontsThen != Assets.Fonts.Version)
            (laid, laidRoom, fontsThen) = (Assets.Text.Lay(text, Style, room), room, Assets.Fonts.Version);
        return laid;
    }

    private (float X, float Top) Corner(Vector2 content, Rect box) => (
        box.X + (box.Width - content.X) * align.Across(),
        box.Top - (box.Height - content.Y) * align.Down());

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        style = null;
        Forget();
    }

    private void Forget()
    {
        laid = null;
        LayoutTree.Mark(Node);
    }
}
