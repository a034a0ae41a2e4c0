using System.Text.Json;
using System.Text.Json.Serialization;
using SkiaSharp;

namespace Quorvex;

/// <summary>The look of the house in numbers, colours and names, as theme.json keeps it.</summary>
public sealed record Theme
{
    public string Ink { get; set; } = "#000000";
    public string Shade { get; set; } = "#000000";
    public float Line { get; set; } = 4;
    public Dictionary<string, Color> Colours { get; set; } = [];
    public Dictionary<string, Look> Looks { get; set; } = [];

    /// <summary>The part that display text plays with: its own stroke, contour, shadow and spacing, as parts of its size.</summary>
    public Lettering Letters { get; set; } = new(0, 0, 0, 0);

    /// <summary>Font file by use, such as "display", or by the name that the fallback list gives it.</summary>
    public Dictionary<string, string> Fonts { get; set; } = [];

    /// <summary>Fonts asked, in this order, for what a text's own font lacks.</summary>
    public string[] Fallback { get; set; } = [];

    /// <summary>Icons that texts may show: name or number in a sprite tag, then the drawing.</summary>
    public Dictionary<string, string> Icons { get; set; } = [];

    [JsonInclude] internal Dictionary<string, Finish> Finishes { get; set; } = new() { ["normal"] = new(0, 0, 0, 0, 0) };
    [JsonInclude] internal Dictionary<string, Dictionary<string, Color[]>> Paints { get; set; } = [];

    /// <exception cref="JsonException">The file is damaged; the message names the place.</exception>
    public static Theme Read(Stream json)
    {
        var theme = JsonSerializer.Deserialize(json, ThemeFile.Default.Theme) ?? throw new JsonException("the theme is empty");
        theme.InkColour = Color.Parse(theme.Ink).ToSkia();
        theme.ShadeColour = Color.Parse(theme.Shade).ToSkia();
        return theme;
    }

    public Color Colour(string name) => Color.TryParse(name, out var color) ? color : Colours.GetValueOrDefault(name, Color.White);

    /// <summary>A look by name. A second word picks its paint or the colour of its text: "button green", "figures gain".</summary>
    public Look Look(string? name)
    {
        if (name is null)
            return Quorvex.Look.Plain;
        if (Looks.TryGetValue(name, out var look))
            return look;
        if (name.Split(' ') is not [var first, var variant] || !Looks.TryGetValue(first, out look) ||
            !(Paints.ContainsKey(variant) || Colours.ContainsKey(variant)))
            return Quorvex.Look.Plain;
        string? Vary(string? sprite) => sprite is null || sprite.Contains('.') || !Paints.ContainsKey(variant) ? sprite : $"{sprite}.{variant}";
        return Looks[name] = look with
        {
            Sprite = Vary(look.Sprite),
            Hover = Vary(look.Hover),
            Pressed = Vary(look.Pressed),
            Chosen = Vary(look.Chosen),
            Colour = look.Sprite is null && Colours.ContainsKey(variant) ? variant : look.Colour,
        };
    }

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

    public string? Sprite { get; set; }
    public string? Hover { get; set; }
    public string? Pressed { get; set; }
    public string? Disabled { get; set; }

    /// <summary>A toggle that is on.</summary>
    public string? Chosen { get; set; }

    /// <summary>Draws a panel's corners and lines this many times larger.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>Font by use, a key of <see cref="Theme.Fonts"/>.</summary>
    public string Font { get; set; } = "plain";
    public float Size { get; set; } = 30;
    public string Colour { get; set; } = "white";

    /// <summary>Ink contour and its shadow, as a share of the usual one: 0 for text on paper.</summary>
    public float Contour { get; set; }

    /// <summary>Colour of the text on a disabled control.</summary>
    public string Off { get; set; } = "off";

    /// <summary>Colour of the text on a toggle that is on.</summary>
    public string On { get; set; } = "white";

    /// <summary>Left, top, right and bottom margin of what stands inside.</summary>
    public float[] Pad { get; set; } = [0, 0, 0, 0];

    /// <summary>How far the content sinks, in units, and how much it shrinks while the control is pressed.</summary>
    public float Sink { get; set; }
    public float Squeeze { get; set; }

    public string? Sound { get; set; }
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
