using System.Xml;
using SkiaSharp;

namespace Quorvex;

/// <summary>
/// Finds drawings by name. "chests/closed.chest-gold" is a drawing in a paint of the theme,
/// "shapes/frame.epic(backdrops/devil cards/hex-mother)" one with pictures in its window.
/// </summary>
/// <param name="open">Gives the file of a drawing, null when there is none.</param>
/// <param name="warn">Gets one line for each drawing that is missing or damaged.</param>
public sealed class Artwork(Theme theme, Func<string, Stream?> open, Action<string> warn)
{
    private static readonly Drawing Nothing = new(SKRect.Create(100, 100), true, []);

    private readonly HousePainter painter = new(theme);
    private readonly Dictionary<string, DrawnSprite?> sprites = [];

    /// <summary>The sprite of this name, null when there is no such drawing.</summary>
    public Sprite? Sprite(string name) => Find(name);

    /// <summary>The drawing for an icon in a text: one that the theme names, or any from the icons' folder.</summary>
    internal string? FindIcon(string name)
    {
        if (theme.Icons.TryGetValue(name, out var known) || sprites.GetValueOrDefault(known = "icons/" + name) is not null)
            return known;
        using var file = name.Length > 0 && name.All(char.IsAsciiLetterOrDigit) ? open(known) : null;
        return file is null ? null : known;
    }

    private DrawnSprite? Find(string name)
    {
        if (sprites.TryGetValue(name, out var known))
            return known;

        var (outer, inner) = name.IndexOf('(') is var bracket and > 0 ? (name[..bracket], name[(bracket + 1)..].TrimEnd(')')) : (name, "");
        var (file, paint) = outer.IndexOf('.') is var dot and > 0 ? (outer[..dot], outer[(dot + 1)..]) : (outer, "");
        if (paint.Length > 0 && !theme.Paints.ContainsKey(paint))
            warn($"there is no paint \"{paint}\" for \"{file}\"");
        DrawnSprite? sprite = null;
        if (open(file) is { } stream)
        {
            stream.Dispose();
            var layers = inner.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Find).OfType<DrawnSprite>();
            sprite = new DrawnSprite(painter, () => Read(file, paint), file.StartsWith("panels/", StringComparison.Ordinal), [.. layers]) { Name = name };
        }
        else
            warn($"there is no drawing \"{file}\"");
        return sprites[name] = sprite;
    }

    private Drawing Read(string file, string paint)
    {
        try
        {
            using var stream = open(file);
            return stream is null ? Nothing : DrawingReader.Read(stream, theme.Paint(paint));
        }
        catch (XmlException mistake)
        {
            warn($"the drawing \"{file}\" is damaged: {mistake.Message}");
            return Nothing;
        }
    }
}
