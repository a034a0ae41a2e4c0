using System.Text.Json;
using System.Text.Json.Serialization;
using SkiaSharp;

namespace Quorvex;

/// <summary>The look of the house in numbers, colours and names, as theme.json keeps it.</summary>
public sealed record Theme
{
    public string Ink { get; init; } = "#000000";
    public string Shade { get; init; } = "#000000";
    public float Line { get; init; } = 4;
    public Dictionary<string, Color> Colours { get; init; } = [];
    public Dictionary<string, Look> Looks { get; init; } = [];

    /// <summary>The part that display text plays with: its own stroke, contour, shadow and spacing, as parts of its size.</summary>
    public Lettering Letters { get; init; } = new(0, 0, 0, 0);

    /// <summary>Font asset by use, such as "display".</summary>
    public Dictionary<string, string> Fonts { get; init; } = [];

    /// <summary>Fonts asked, in this order, for what a text's own font lacks.</summary>
    public string[] Fallback { get; init; } = [];

    /// <summary>Icons that texts may show: name or number in a sprite tag, then the drawing.</summary>
    public Dictionary<string, string> Icons { get; init; } = [];

    [JsonInclude] internal Dictionary<string, Finish> Finishes { get; init; } = new() { ["normal"] = new(0, 0, 0, 0, 0) };
    [JsonInclude] internal Dictionary<string, Dictionary<string, Color[]>> Paints { get; init; } = [];

    /// <exception cref="JsonException">The file is damaged; the message names the place.</exception>
    public static Theme Read(Stream json)
    {
        var theme = JsonSerializer.Deserialize(json, ThemeFile.Default.Theme) ?? throw new JsonException("the theme is empty");
        theme.InkColour = Color.Parse(theme.Ink).ToSkia();
        theme.ShadeColour = Color.Parse(theme.Shade).ToSkia();
        return theme;
    }

    public Color Colour(string name) => Color.TryParse(name, out var color) ? color : Colours.GetValueOrDefault(name, Color.White);

    public Look Look(string? name) => name is not null && Looks.TryGetValue(name, out var look) ? look : Quorvex.Look.Plain;

    [JsonIgnore] internal SKColor InkColour { get; private set; } = SKColors.Black;
    [JsonIgnore] internal SKColor ShadeColour { get; private set; } = SKColors.Black;

    internal IReadOnlyDictionary<string, SKColor[]> Paint(string name) =>
        Paints.GetValueOrDefault(name)?.ToDictionary(paint => paint.Key, paint => Array.ConvertAll(paint.Value, c => c.ToSkia())) ?? [];
}

/// <summary>Proportions of display text, as parts of its size.</summary>
public sealed record Lettering(float Weight, float Contour, float Drop, float Spacing);

/// <summary>
/// How a control, panel or label looks. Everything is optional: a label heeds the text's part, a picture the sprite,
/// a button all of it.
/// </summary>
public sealed record Look
{
    public static readonly Look Plain = new();

    public string? Sprite { get; init; }
    public string? Hover { get; init; }
    public string? Pressed { get; init; }
    public string? Disabled { get; init; }

    /// <summary>Draws a panel's corners and lines this many times larger.</summary>
    public float Zoom { get; init; } = 1;

    /// <summary>Font by use, a key of <see cref="Theme.Fonts"/>.</summary>
    public string Font { get; init; } = "plain";
    public float Size { get; init; } = 30;
    public string Colour { get; init; } = "white";

    /// <summary>Ink contour and its shadow, as a share of the usual one: 0 for text on paper.</summary>
    public float Contour { get; init; }

    /// <summary>Colour of the text on a disabled control.</summary>
    public string Off { get; init; } = "off";

    /// <summary>Left, top, right and bottom margin of what stands inside.</summary>
    public float[] Pad { get; init; } = [0, 0, 0, 0];

    /// <summary>How far the content sinks, in units, and how much it shrinks while the control is pressed.</summary>
    public float Sink { get; init; }
    public float Squeeze { get; init; }

    public string? Sound { get; init; }
}

[JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase, ReadCommentHandling = JsonCommentHandling.Skip,
    UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow, Converters = [typeof(ColorText)])]
[JsonSerializable(typeof(Theme))]
internal sealed partial class ThemeFile : JsonSerializerContext;

internal sealed class ColorText : JsonConverter<Color>
{
    public override Color Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        Color.TryParse(reader.GetString(), out var color) ? color : throw new JsonException("a colour is written #RRGGBB or #RRGGBBAA");

    public override void Write(Utf8JsonWriter writer, Color value, JsonSerializerOptions options) => writer.WriteStringValue(value.ToString());
}
