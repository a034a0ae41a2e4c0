using System.Xml.Linq;

namespace Quorvex;

/// <summary>A moment of a battle from the art folder, to judge figures and renderer by.</summary>
public sealed class ArtScene
{
    private readonly List<EffectState> effects;

    public ArtScene(ArtFolder art, string name, FigureLibrary figures, IReadOnlyDictionary<string, ParticleEffect> effects)
    {
        var file = art.Read($"scenes/{name}.xml");
        Units = file.Elements("unit").Select(element => ReadUnit(element, figures)).ToList();
        this.effects = file.Elements("effect").Select(element => ReadEffect(element, effects[element.Text("name")])).ToList();
        Height = (int)file.Number("height");
    }

    public List<UnitState> Units { get; }
    public IReadOnlyList<EffectState> Effects => effects;

    /// <summary>Of the picture it is meant for; 0 for that of the game.</summary>
    public int Height { get; }

    public void Advance(float seconds)
    {
        foreach (var unit in Units)
            unit.Time = (unit.Time + seconds / unit.Clip.Seconds) % 1;
        for (var i = 0; i < effects.Count; i++)
            effects[i] = effects[i] with { Age = (effects[i].Age + seconds / effects[i].Effect.Seconds) % 1 };
    }

    private static UnitState ReadUnit(XElement element, FigureLibrary figures)
    {
        var figure = figures[element.Text("figure")];
        var reaction = figures.Clips.GetValueOrDefault(element.Text("reaction"));
        return new UnitState
        {
            Figure = figure,
            Team = (Team)(int)element.Number("side"),
            Look = Enum.TryParse(element.Text("look"), ignoreCase: true, out UnitLook look) ? look : UnitLook.Plain,
            Position = element.Numbers("at") is [var x, var z] ? new(x, 0, z) : default,
            Heading = element.Number("heading"),
            Clip = reaction is { MovesParts: true } ? reaction
                : element.Text("does") switch { "walk" => figure.Walk, "attack" => figure.Attack, _ => figure.Idle },
            Time = element.Number(reaction is { MovesParts: true } ? "since" : "time"),
            Reaction = reaction,
            ReactionTime = element.Number("since"),
            Rim = element.Number("rim"),
            HasRing = !figure.IsBuilding && reaction?.Name != "die",
        };
    }

    private static EffectState ReadEffect(XElement element, ParticleEffect effect) => new(
        effect, element.Vector("at"), element.Vector("to"),
        element.Number("heading"), element.Number("size", 1),
        element.Attribute("colour") is null ? effect.Colour : element.Colour("colour"), element.Number("age"));
}
