using System.Globalization;
using System.Text;

namespace Quorvex;

/// <summary>Helpers for texts that are filled in and shown with markup.</summary>
public static class Text
{
    // Follows a bracket that is no tag. It has no width, so a label that shows texts as typed looks the same.
    internal const char Joiner = '\u2060';

    /// <summary>How the player's language writes numbers. The process itself stays in the invariant culture.</summary>
    public static NumberFormatInfo Numbers { get; set; } = NumberFormatInfo.InvariantInfo;

    /// <summary>Words with numbers as the player's language writes them: <c>Text.Of($"{gold:N0} gold")</c>.</summary>
    public static string Of(FormattableString words) => words.ToString(Numbers);

    /// <summary>Makes a player's own words safe inside a text with markup.</summary>
    public static string Escape(string text) => text.Replace("<", "<" + Joiner, StringComparison.Ordinal);

    /// <summary>Fills a composite format. A placeholder without argument, or one that makes no sense, stays as it is.</summary>
    public static string Format(string format, params ReadOnlySpan<object?> values)
    {
        if (!format.AsSpan().ContainsAny('{', '}'))
            return format;
        var result = new StringBuilder(format.Length + 16);
        for (var i = 0; i < format.Length; i++)
        {
            var letter = format[i];
            if (letter is '{' or '}' && i + 1 < format.Length && format[i + 1] == letter)
                i++;
            else if (letter == '{' && format.IndexOf('}', i) is var end and > 0 && Fill(format[(i + 1)..end], values) is { } value)
            {
                result.Append(value);
                i = end;
                continue;
            }
            result.Append(letter);
        }
        return result.ToString();
    }

    private static string? Fill(string placeholder, ReadOnlySpan<object?> values)
    {
        var digits = placeholder.AsSpan().IndexOfAnyExceptInRange('0', '9') is var other and >= 0 ? other : placeholder.Length;
        if (!int.TryParse(placeholder.AsSpan(0, digits), NumberStyles.None, CultureInfo.InvariantCulture, out var index) || index >= values.Length)
            return null;
        try
        {
            return string.Format(Numbers, $"{{0{placeholder[digits..]}}}", values[index]);
        }
        catch (FormatException)
        {
            return null;
        }
    }
}
