using System.Numerics;
using System.Xml.Linq;

namespace Quorvex;

/// <summary>An effect as its file describes it. The first group lies on top.</summary>
public sealed class ParticleEffect
{
    private ParticleEffect(XElement element)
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

    /// <summary>Its own colour, unless the one who plays it sets another.</summary>
    public Vector3 Colour { get; }

    /// <summary>Whether it goes on until it is stopped.</summary>
    public bool IsLasting => Array.Exists(Groups, group => group.IsStream);

    /// <summary>Whether it leads from its place to its target by itself.</summary>
    internal bool Flies => Array.Exists(Groups, group => group.Flies);

    internal Vector3 Ink { get; }
    internal float InkWidth { get; }
    internal SpriteGroup[] Groups { get; }

    /// <summary>From all files of the folder.</summary>
    public static IReadOnlyDictionary<string, ParticleEffect> LoadAll(ArtFolder art)
    {
        Dictionary<string, ParticleEffect> effects = [];
        foreach (var file in art.Names("particles"))
            foreach (var element in art.Try(file, art.Read)?.Elements("effect") ?? [])
                if (art.Try(file, _ => new ParticleEffect(element)) is { } effect && !effects.TryAdd(effect.Name, effect))
                    art.Report(file, $"There is already an effect '{effect.Name}'.");
        return effects;
    }
}

/// <summary>An effect at one moment of its life; the age runs from 0 to 1.</summary>
public readonly record struct EffectState(
    ParticleEffect Effect, Vector3 Place, Vector3 Target, float Heading, float Size, Vector3 Colour, float Age)
{
    /// <summary>As seen from the other side of the field.</summary>
    internal EffectState Turned() => this with
    {
        Place = new(-Place.X, Place.Y, -Place.Z),
        Target = new(-Target.X, Target.Y, -Target.Z),
        Heading = Heading + 180,
    };
}
