using System.Numerics;

namespace Quorvex;

/// <summary>All that labels and layout know of text: it gives the same measures with and without a window.</summary>
public interface ITextRenderer
{
    /// <summary>Breaks, shrinks or cuts a text so that it fits the room; a side of the room may be infinite.</summary>
    TextLayout Lay(string text, TextStyle style, Vector2 room);

    /// <summary>Digits for a number that changes all the time; null when the text holds other letters.</summary>
    DigitStrip? Digits(string text, TextStyle style);
}
