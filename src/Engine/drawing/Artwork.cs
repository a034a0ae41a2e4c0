using System.Text;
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
    private const string QuestionMark = """
        <svg viewBox="0 0 100 100">
          <rect x="12" y="12" width="76" height="76" rx="18" fill="#C9C3DE" data-foot="#8F87AE"/>
          <path d="M38 40 a12 12 0 1 1 18 11 q-6 3 -6 10 M50 74 l0 .1" stroke="#3A2A58" stroke-width="9"/>
        </svg>
        """;

    private readonly HousePainter painter = new(theme);
    private readonly Dictionary<string, DrawnSprite?> sprites = [];
    private readonly HashSet<string> missing = [];

    /// <summary>The sprite of this name, null when there is no such drawing.</summary>
    public Sprite? Sprite(string name) => Find(name);

    /// <summary>Shown in the place of a drawing that is missing.</summary>
    internal DrawnSprite StandIn => field ??= new DrawnSprite(painter, Unknown, stretches: false, []);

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
        else if (missing.Add(file)) // once for all its paints
            warn($"there is no drawing \"{file}\"");
        return sprites[name] = sprite;
    }

    private Drawing Read(string file, string paint)
    {
        try
        {
            using var stream = open(file);
            return stream is null ? Unknown() : DrawingReader.Read(stream, theme.Paint(paint));
        }
        catch (XmlException mistake)
        {
            warn($"the drawing \"{file}\" is damaged: {mistake.Message}");
            return Unknown();
        }
    }

    private static Drawing Unknown() => DrawingReader.Read(new MemoryStream(Encoding.UTF8.GetBytes(QuestionMark)), new Dictionary<string, SKColor[]>());
}
