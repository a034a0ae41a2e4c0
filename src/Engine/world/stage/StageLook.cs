using System.Numerics;
using System.Xml.Linq;

namespace Quorvex;

/// <summary>A light of the scenery: it brightens what is near, and shines in a halo of that radius.</summary>
internal readonly record struct Lamp(Vector3 Place, Vector3 Colour, float Power, float Reach, float Halo);

/// <summary>Paintings, water and light of a stage. What its file leaves out is as on the meadow.</summary>
internal sealed class StageLook
{
    private readonly Vector3 light;

    public StageLook(XElement stage)
    {
        Ground = FileOf("ground");
        Plot = FileOf("plot");
        Sky = FileOf("sky");
        BesideSky = stage.Number("beside", 2);
        var river = stage.Element("river") ?? new XElement("river");
        Deep = river.Colour("deep", "299999");
        Shallow = river.Colour("shallow", "40BDB3");
        Sparkle = river.Colour("sparkle", "B8F7EB");
        Foam = river.Colour("foam", "E6FFF5");
        var air = stage.Element("air") ?? new XElement("air");
        Haze = air.Colour("haze", "C2E3EB");
        light = air.Colour("light");
        Lamps = stage.Elements("lamp").Select(lamp => new Lamp(lamp.Vector("at"), lamp.Colour("colour"),
            lamp.Number("power"), lamp.Number("reach", 1), lamp.Number("halo"))).ToArray();

        string FileOf(string part) => $"stage/{stage.Text(part, part)}.svg";
    }

    public string Ground { get; }
    public string Plot { get; }
    public string Sky { get; }

    /// <summary>
    /// In a wide window the sky goes on, mirrored: all of it (2), or only so much at its edge (1 is half of it). What stands nearer
    /// to the middle, such as the moon, is there only once.
    /// </summary>
    public float BesideSky { get; }
    public Vector3 Deep { get; }
    public Vector3 Shallow { get; }
    public Vector3 Sparkle { get; }
    public Vector3 Foam { get; }

    /// <summary>The island's foot fades into it.</summary>
    public Vector3 Haze { get; }

    public IReadOnlyList<Lamp> Lamps { get; }

    public bool IsPlainDay => light == Vector3.One && Lamps.Count == 0;

    /// <summary>Paint at that place is multiplied by it.</summary>
    public Vector3 LightAt(Vector3 place)
    {
        var sum = light;
        foreach (var lamp in Lamps)
        {
            var near = MathF.Max(0, 1 - Vector3.Distance(place, lamp.Place) / lamp.Reach);
            sum += lamp.Colour * (lamp.Power * near * near);
        }
        return sum;
    }
}
