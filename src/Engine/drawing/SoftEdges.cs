using System.Numerics;

namespace Quorvex;

/// <summary>Edges towards which pictures fade away, as those of a list that goes on beyond them.</summary>
/// <param name="Box">The rectangle that has the edges, in window pixels.</param>
/// <param name="Widths">Over how many pixels: left, top, right, bottom.</param>
internal readonly record struct SoftEdges(Rect Box, Vector4 Widths)
{
    private Rect Clear { get; } = new(
        MathF.Round(Box.X + Widths.X), MathF.Round(Box.Y + Widths.W),
        MathF.Round(Box.Right - Widths.Z) - MathF.Round(Box.X + Widths.X), MathF.Round(Box.Top - Widths.Y) - MathF.Round(Box.Y + Widths.W));

    /// <summary>Whether a part of the box would fade.</summary>
    public bool Touches(Rect box) => Widths != Vector4.Zero &&
        (box.X < Clear.X || box.Y < Clear.Y || box.Right > Clear.Right || box.Top > Clear.Top);

    /// <summary>Fills in where a picture has to be cut from left to right, the ends of what is seen included; tells how many.</summary>
    public int CutAcross(Rect whole, Span<float> cuts) => Cut(MathF.Max(whole.X, Box.X), MathF.Min(whole.Right, Box.Right), Clear.X, Clear.Right, cuts);

    /// <summary>The same from its foot to its top.</summary>
    public int CutUp(Rect whole, Span<float> cuts) => Cut(MathF.Max(whole.Y, Box.Y), MathF.Min(whole.Top, Box.Top), Clear.Y, Clear.Top, cuts);

    public CornerColours Fade(Rect part, uint colour) => new(
        Fade(part.X, part.Top, colour), Fade(part.Right, part.Top, colour), Fade(part.Right, part.Y, colour), Fade(part.X, part.Y, colour));

    private uint Fade(float x, float y, uint colour)
    {
        var strength = Part(x - Box.X, Widths.X) * Part(Box.Right - x, Widths.Z) * Part(y - Box.Y, Widths.W) * Part(Box.Top - y, Widths.Y);
        return strength >= 1 ? colour : Byte(0) | Byte(8) | Byte(16) | Byte(24);

        uint Byte(int at) => (uint)(((colour >> at) & 0xFF) * strength + 0.5f) << at;
    }

    private static float Part(float distance, float width) => width <= 0 ? 1 : Math.Clamp(distance / width, 0, 1);

    private static int Cut(float from, float to, float low, float high, Span<float> cuts)
    {
        var count = 0;
        cuts[count++] = from;
        if (low > from && low < to)
            cuts[count++] = low;
        if (high > from && high < to && high > low)
            cuts[count++] = high;
        cuts[count++] = to;
        return count;
    }
}

/// <summary>Packed colours of a quad's corners.</summary>
internal readonly record struct CornerColours(uint TopLeft, uint TopRight, uint BottomRight, uint BottomLeft);
