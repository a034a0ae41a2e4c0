using System.Numerics;
using System.Xml.Linq;

namespace Quorvex;

/// An effect as its file describes it. The first group lies on top.
public sealed class ParticleEffect
{
    ParticleEffect(XElement element)
    {
        Name = element.Text("name");
        Seconds = element.Number("seconds", 1);
        Colour = element.Colour("colour");
        Ink = element.Colour("ink");
        InkWidth = element.Number("line");
        Groups = element.Elements("sprites").Select(group => new SpriteGroup(group)).ToArray();
    }

    public string Name { get; }
    public float Seconds { get; }

    /// Its own colour, unless the one who plays it sets another.
    public Vector3 Colour { get; }

    /// Whether it goes on until it is stopped.
    public bool IsLasting => Array.Exists(Groups, group => group.IsStream);

    internal Vector3 Ink { get; }
    internal float InkWidth { get; }
    internal SpriteGroup[] Groups { get; }

    public static IReadOnlyDictionary<string, ParticleEffect> LoadAll(ArtFolder art)
    {
        const string file = "particles/effects.xml";
        return art.Try(file, art.Read)?.Elements("effect").Select(element => art.Try(file, _ => new ParticleEffect(element)))
            .OfType<ParticleEffect>().GroupBy(effect => effect.Name).ToDictionary(same => same.Key, same => same.First()) ?? [];
    }
}

/// An effect at one moment of its life; the age runs from 0 to 1.
public readonly record struct EffectState(
    ParticleEffect Effect, Vector3 Place, Vector3 Target, float Heading, float Size, Vector3 Colour, float Age)
{
    /// As seen from the other side of the field.
    internal EffectState Turned() => this with
    {
        Place = new(-Place.X, Place.Y, -Place.Z),
        Target = new(-Target.X, Target.Y, -Target.Z),
        Heading = Heading + 180,
    };
}
