using System.Globalization;

namespace Quorvex;

/// <summary>A stretch of text in one look. An icon is a stretch of its own.</summary>
internal readonly record struct TextSpan(string Text, Color Colour, float Size, string Font, string? Icon, string? Link);

/// <summary>
/// Splits a text at its tags: color, size, b, sprite and link. What is no tag stays as typed, and a tag left open
/// runs to the end.
/// </summary>
internal static class Markup
{
    /// <param name="icon">Gives the drawing for the name or number in a sprite tag, null when there is none.</param>
    public static List<TextSpan> Read(string text, TextStyle style, Theme theme, Func<string, string?> icon)
    {
        var spans = new List<TextSpan>();
        var look = new TextSpan("", style.Colour, style.Size, style.Font, null, null);
        var open = new Stack<(string Tag, TextSpan Before)>();
        var start = 0;
        for (var at = text.IndexOf('<'); at >= 0; at = text.IndexOf('<', at + 1))
        {
            var end = text.IndexOf('>', at);
            if (!style.Markup || end < 0)
                break;
            var (tag, value) = Split(text.AsSpan(at + 1, end - at - 1));
            if (tag.StartsWith('/') ? !Closes(open, tag[1..]) : Apply(look, tag, value, theme, icon) is null)
                continue;

            Add(spans, look, text[start..at]);
            start = end + 1;
            if (tag.StartsWith('/'))
                look = Close(open, tag[1..]);
            else if (Apply(look, tag, value, theme, icon) is { Icon: not null } picture)
                spans.Add(picture);
            else
            {
                open.Push((tag, look));
                look = Apply(look, tag, value, theme, icon)!.Value;
            }
        }
        Add(spans, look, text[start..]);
        return spans;
    }

    private static (string Tag, string Value) Split(ReadOnlySpan<char> tag)
    {
        var end = tag.IndexOfAny('=', ' ');
        return end < 0
            ? (tag.ToString().ToLowerInvariant(), "")
            : (tag[..end].ToString().ToLowerInvariant(), tag[(end + 1)..].Trim().Trim('"').ToString());
    }

    private static TextSpan? Apply(TextSpan look, string tag, string value, Theme theme, Func<string, string?> findIcon) => tag switch
    {
        "color" when Color.TryParse(value, out var colour) || theme.Colours.TryGetValue(value.ToLowerInvariant(), out colour) =>
            look with { Colour = colour },
        "size" when float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var size) && size is > 0 and < 1000 =>
            look with { Size = size },
        "b" when value.Length == 0 => look with { Font = look.Font == "plain" ? "strong" : look.Font },
        "sprite" when findIcon(value.StartsWith("name=", StringComparison.Ordinal) ? value[5..].Trim('"') : value) is { } icon =>
            look with { Text = "\uFFFC", Icon = icon },
        "link" when value.Length > 0 => look with { Link = value },
        _ => null,
    };

    private static bool Closes(Stack<(string Tag, TextSpan Before)> open, string tag)
    {
        foreach (var (other, _) in open)
            if (other == tag)
                return true;
        return false;
    }

    // Tags that were opened inside and never closed end with it.
    private static TextSpan Close(Stack<(string Tag, TextSpan Before)> open, string tag)
    {
        while (open.Pop() is var (other, before))
            if (other == tag)
                return before;
        return default;
    }

    private static void Add(List<TextSpan> spans, TextSpan look, string text)
    {
        if (text.Length > 0)
            spans.Add(look with { Text = text.Replace("<" + Text.Joiner, "<", StringComparison.Ordinal) });
    }
}
