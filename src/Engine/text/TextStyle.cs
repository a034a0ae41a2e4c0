namespace Quorvex;

public enum TextAlign { Left, Center, Right }

/// <summary>Everything that decides how a text is laid out and painted, besides its letters and the room it has.</summary>
public sealed record TextStyle
{
    /// <summary>Font by use, such as "display" or "plain", or the name of a font asset.</summary>
    public string Font { get; init; } = "plain";
    public float Size { get; init; } = 30;
    public Color Colour { get; init; } = Color.White;

    /// <summary>Share of the usual ink contour: 0 for text on paper.</summary>
    public float Contour { get; init; }
    public TextAlign Align { get; init; }
    public bool Wrap { get; init; }

    /// <summary>How small a text may get to fit its room before it ends in an ellipsis; 1 keeps its size.</summary>
    public float Shrink { get; init; } = 0.85f;

    /// <summary>Off shows tags as they were typed.</summary>
    public bool Markup { get; init; } = true;

    public static TextStyle Of(Look look, Theme theme) =>
        new() { Font = look.Font, Size = look.Size, Colour = theme.Colour(look.Colour), Contour = look.Contour };
}
