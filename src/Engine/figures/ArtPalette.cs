using System.Numerics;
using System.Xml.Linq;

namespace Quorvex;

/// <summary>How a surface looks. Team paint takes the colour of the side that the figure fights for.</summary>
internal readonly record struct Paint(Vector3 Colour, float Gloss, float Glow, bool IsTeam);

/// <summary>Colours of a side: of its figures and of the rings below them.</summary>
internal readonly record struct TeamColours(Vector3 Figure, Vector3 Ring);

/// <summary>What a look does to the finished figure: a veil over its paint, light on its edges, frost on what faces up.</summary>
internal readonly record struct LookColours(Vector4 Veil, Vector4 Edge, Vector4 Ink, float Frost, float Opacity)
{
    public static readonly LookColours Plain = new(Vector4.Zero, Vector4.Zero, Vector4.Zero, 0, 1);
}

public sealed class ArtPalette
{
    private readonly Dictionary<string, Paint> paints;
    private readonly Dictionary<string, LookColours> looks;

    internal ArtPalette(XElement root)
    {
        paints = root.Elements("colour").ToDictionary(e => e.Text("name"), ReadPaint);
        looks = root.Elements("look").ToDictionary(e => e.Text("name"), ReadLook);
        Teams = root.Elements("side").Select(e => new TeamColours(e.Colour("hex"), e.Colour("ring"))).ToArray();
        if (Teams.Length < 2)
            throw root.Mistake("Two sides are needed.");
        var light = root.Element("light") ?? throw root.Mistake("There is no light.");
        Sun = Vector3.Normalize(light.Vector("sun"));
        Studio = Vector3.Normalize(light.Vector("studio"));
    }

    /// <summary>Stands in for a missing palette.</summary>
    internal static ArtPalette Plain { get; } = new(XElement.Parse(
        "<palette><side hex='2F7DF4' ring='3C8CFF'/><side hex='EE3A3F' ring='FF4A48'/>"
        + "<light sun='-.5 .8 -.34' studio='-.55 .62 -.75'/></palette>"));

    /// <summary>Towards the light, on the field and for portraits.</summary>
    internal Vector3 Sun { get; }
    internal Vector3 Studio { get; }
    internal TeamColours[] Teams { get; }

    /// <summary>Without a palette everything is of light wood, but for the team's colour.</summary>
    internal Paint Paint(XElement user, string name) =>
        paints.TryGetValue(name, out var paint) ? paint
        : this == Plain ? new Paint(name == "team" ? Vector3.One : new(.9f, .8f, .66f), 0, 0, name == "team")
        : throw user.Mistake($"Unknown colour '{name}'.");

    internal LookColours Look(UnitLook look, Team team) =>
        looks.TryGetValue($"{look}-{team}".ToLowerInvariant(), out var colours)
        || looks.TryGetValue(look.ToString().ToLowerInvariant(), out colours) ? colours : LookColours.Plain;

    private static Paint ReadPaint(XElement e) =>
        new(e.Colour("hex"), e.Number("gloss"), e.Number("glow"), e.Text("name") == "team");

    private static LookColours ReadLook(XElement e) => new(new(e.Colour("veil"), e.Number("veiled")),
        new(e.Colour("edge"), e.Number("edged")), new(e.Colour("ink"), e.Attribute("ink") is null ? 0 : 1),
        e.Number("frost"), e.Number("opacity", 1));
}
