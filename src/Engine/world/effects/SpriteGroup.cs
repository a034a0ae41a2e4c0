/*
 * Reads the settings of one group of sprites in its constructor and then works out place, size,
 * colour and turn of a copy from its number and the EffectState alone. Age first gives the copy
 * its own age, at which the curves are read; CircleAngle and Noise set the copies apart. The
 * methods can therefore be called in any order, and equal input gives an equal picture.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Quorvex;

/// <summary>Equal sprites of an effect: where each copy is and how it looks at a certain age. Effects keep no state.</summary>
internal sealed class SpriteGroup
{
    /// <summary>
    /// One step for each channel of Noise, which uses the channel as index; a new channel needs a
    /// new entry. In channel 0, copy 0 gets .618 * 2 - 1 = .236 and copy 1 gets .236 * 2 - 1 =
    /// -.528.
    /// </summary>
    private static readonly float[] Spreads = [.618f, .732f, .755f, .570f, .414f, .820f];

    private readonly Curve size, alpha, up, forward, circle, along;
    private readonly float vary, shrink, step, lag, later, arc, turn, spin, orbit, tail;
    private readonly Vector3 scatter;
    private readonly bool isUpright, isCloud;
    private readonly string layer;
    private readonly Vector3?[] colours;

    public SpriteGroup(XElement element)
    {
        (size, alpha) = (element.Curve("size", "1"), element.Curve("alpha", "1"));
        (up, forward) = (element.Curve("up", "0"), element.Curve("forward", "0"));
        (circle, along) = (element.Curve("out", "0"), element.Curve("along", "0"));
        (vary, shrink, step) = (element.Number("vary"), element.Number("shrink"), element.Number("step"));
        (lag, later, arc) = (element.Number("lag"), element.Number("later"), element.Number("arc"));
        (turn, spin) = (element.Number("turn"), element.Number("spin"));
        (orbit, tail) = (float.DegreesToRadians(element.Number("orbit")), element.Number("tail"));
        scatter = element.Vector("scatter");
        isUpright = element.Text("circle") == "upright";
        layer = element.Text("layer", "over");
        // 'own' becomes null, for which ColourOf puts in the colour of the state.
        colours = element.Text("colours", "own").Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(colour => colour == "own" ? (Vector3?)null : ArtXml.ParseColour(element, colour)).ToArray();
        Shape = element.Text("shape");
        isCloud = Shape == "smoke";
        Count = (int)element.Number("count", 1);
        IsStream = element.Flag("stream");
        // The attribute's presence decides, whatever its curve holds.
        Flies = element.Attribute("along") is not null;
        IsFlat = element.Text("lies") == "flat";
        IsLine = element.Text("lies") == "line";
        Length = element.Number("length");
        Stretch = element.Number("stretch", 1);
        Add = element.Number("add");
        Glows = element.Flag("glow");
        IsInked = element.Flag("inked");
        // ColourOf takes a remainder by this length, so it must not be 0.
        if (colours.Length == 0)
            throw element.Mistake("'colours' is empty.");
    }

    public string Shape { get; }
    public int Count { get; }
    public bool IsStream { get; }
    public bool Flies { get; }
    public bool IsFlat { get; }
    public bool IsLine { get; }
    /// <summary>
    /// Used by BackOf when there is no tail. A tail is a length in the world and is divided by the
    /// distance; this is already a share of the way.
    /// </summary>
    private float Length { get; }
    public float Stretch { get; }
    public float Add { get; }
    public bool Glows { get; }
    public bool IsInked { get; }

    /// <summary>
    /// With a shrink of .3 the copies 0 to 3 keep 1, .7, .4 and .1 of the size. From copy 4 on it
    /// is 0, and EffectSprites leaves them out.
    /// </summary>
    public float SizeOf(int copy, in EffectState state) =>
        size.At(Age(copy, state)) * MathF.Max(0, 1 - shrink * copy) * (1 + vary * Noise(copy, 0)) * state.Size;

    public float AlphaOf(int copy, in EffectState state) => alpha.At(Age(copy, state));

    public Vector3 ColourOf(int copy, in EffectState state) => colours[copy % colours.Length] ?? state.Colour;

    /// <summary>In radians. Stretched sprites point outwards, clouds lie in all directions.</summary>
    public float TurnOf(int copy, in EffectState state)
    {
        // The minus is needed because circle angles count upwards, while pixels count downwards.
        var own = Stretch != 1 ? -CircleAngle(copy, state) : isCloud ? copy * 1.7f : 0;
        return own + float.DegreesToRadians(turn + spin * state.Age);
    }

    /// <summary>Below the figures, or above them.</summary>
    public bool IsUnder(int copy, in EffectState state) =>
        layer == "under" || layer == "around" && MathF.Sin(CircleAngle(copy, state)) > 0;

    /// <summary>How far a line reaches back, as a share of the way.</summary>
    public float BackOf(in EffectState state) =>
        tail > 0 ? tail * state.Size / MathF.Max(.1f, Vector3.Distance(state.Place, state.Target)) : Length;

    /// <summary>With back, the point that far behind on the way to the target.</summary>
    public Vector3 PlaceOf(int copy, in EffectState state, float back = 0)
    {
        float age = Age(copy, state), heading = float.DegreesToRadians(state.Heading);
        // With along at .5 and a lag of .1, copy 2 is at .3 of the way. Clamping lets late copies
        // wait at the start, and the arc is 0 at both ends and highest halfway.
        var way = Math.Clamp(along.At(age) - lag * copy - back, 0, 1);
        var place = Vector3.Lerp(state.Place, state.Target, way) + Vector3.UnitY * arc * MathF.Sin(way * MathF.PI);

        float radius = circle.At(age) * (1 + vary * Noise(copy, 1)), angle = CircleAngle(copy, state);
        // An upright circle stands in the x-y plane; otherwise it lies level, around the y axis.
        Vector3 outwards = isUpright ? new(MathF.Cos(angle), MathF.Sin(angle), 0) : new(MathF.Cos(angle), 0, MathF.Sin(angle));
        var offset = outwards * radius;
        offset += new Vector3(MathF.Sin(heading), 0, MathF.Cos(heading)) * (forward.At(age) + step * copy);
        offset += scatter * new Vector3(Noise(copy, 2), Noise(copy, 3), Noise(copy, 4));
        offset.Y += up.At(age);
        // Size scales the offsets around the path, but neither the path nor its arc.
        return place + offset * state.Size;
    }

    private float Age(int copy, in EffectState state)
    {
        var share = (float)copy / Count;
        // Copies of a stream are spread over the cycle: at age .5, copy 3 of 4 is at 1.25 % 1 =
        // .25. With later at .5, copy 2 of 4 starts at age .25 and ends at .75, as each life is
        // shortened to 1 - later.
        return IsStream ? (state.Age + share) % 1 : later > 0 ? Math.Clamp((state.Age - later * share) / (1 - later), 0, 1) : state.Age;
    }

    /// <summary>
    /// Without an orbit each copy is moved by up to a fifth of the gap, so that a ring looks less
    /// regular: with 4 copies, up to 18 of 90 degrees.
    /// </summary>
    private float CircleAngle(int copy, in EffectState state) =>
        (copy + (orbit == 0 ? .2f * Noise(copy, 5) : 0)) * MathF.Tau / Count + orbit * state.Age;

    /// <summary>From -1 to 1: evenly spread over the copies, and the same in every frame.</summary>
    private static float Noise(int copy, int channel) => (copy + 1) * Spreads[channel] % 1 * 2 - 1;
}
