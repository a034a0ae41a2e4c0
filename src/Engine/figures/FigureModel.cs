using System.Numerics;
using System.Xml.Linq;

namespace Quorvex;

/// <summary>
/// A piece that moves by itself about its pivot. Its parent stands before it in the list; -1 is the figure as a whole.
/// </summary>
internal readonly record struct FigurePart(string Name, int Parent, Vector3 Pivot);

/// <summary>For cards, for the battle, and for the shadow.</summary>
internal readonly record struct FigureMeshes(MeshData Close, MeshData Battle, MeshData Shadow);

/// <summary>
/// A figure as its file describes it. The meshes are in its own units: multiply by the scale for sizes on the field.
/// </summary>
public sealed class FigureModel
{
    internal const int MostParts = 8;

    internal FigureModel(XElement element, FigurePart[] parts, IReadOnlyDictionary<string, MotionClip> clips)
    {
        MotionClip Clip(string name) =>
            clips.TryGetValue(name, out var clip) ? clip : throw element.Mistake($"Unknown clip '{name}'.");

        Parts = parts;
        Name = element.Text("name");
        Height = element.Number("height");
        Radius = element.Number("radius");
        Hover = element.Number("hover");
        Scale = element.Number("scale", 1);
        Idle = Clip(element.Text("idle"));
        Walk = Clip(element.Text("walk", element.Text("idle")));
        Attack = Clip(element.Text("attack", element.Text("idle")));
        var card = element.Element("card") ?? new XElement("card");
        Card = new(Clip(card.Text("clip", element.Text("idle"))), card.Number("time"), card.Number("turn"), card.Number("zoom", 1));
    }

    public string Name { get; }
    public float Height { get; }
    public float Radius { get; }
    public float Hover { get; }
    public float Scale { get; }

    public MotionClip Idle { get; }
    public MotionClip Walk { get; }
    public MotionClip Attack { get; }
    public bool IsBuilding => Walk == Idle;

    public bool Has(string part) => Array.Exists(Parts, own => own.Name == part);

    internal FigurePart[] Parts { get; }
    internal CardPose Card { get; }
    internal FigureMeshes Meshes { get; set; }
}

/// <summary>How a figure stands on its card.</summary>
internal readonly record struct CardPose(MotionClip Clip, float Time, float Turn, float Zoom);
