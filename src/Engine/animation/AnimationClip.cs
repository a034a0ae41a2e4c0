namespace Quorvex;

/// <summary>What follows the end of a clip.</summary>
public enum ClipWrap { Once, Loop, PingPong }

/// <summary>Calls an operation on the player's node when time passes it.</summary>
/// <param name="Time">In seconds.</param>
/// <param name="Operation">Its name; components that lack it are left alone.</param>
/// <param name="Argument">Null where it takes none.</param>
public sealed record ClipEvent(double Time, string Operation, object? Argument = null);

/// <summary>Moves properties of a node, and of what stands below it, over time. One clip serves many nodes.</summary>
public sealed class AnimationClip
{
    private readonly AnimationTrack[] tracks;

    // The events of a whole cycle, there and back for PingPong, each with its moment in it.
    private readonly (double Moment, ClipEvent Event)[] cycle;
    private readonly double cycleLength;

    /// <param name="name">What players call it.</param>
    /// <param name="length">In seconds.</param>
    /// <param name="wrap">What follows the end; a clip without length ends at once.</param>
    /// <param name="tracks">What moves.</param>
    /// <param name="events">What is called, in any order.</param>
    public AnimationClip(
        string name, double length, ClipWrap wrap, IEnumerable<AnimationTrack> tracks, IEnumerable<ClipEvent>? events = null)
    {
        (Name, Length, Wrap) = (name, Math.Max(0, length), length > 0 ? wrap : ClipWrap.Once);
        this.tracks = [.. tracks];
        var forth = (events ?? []).Select(entry => (Moment: Math.Clamp(entry.Time, 0, Length), entry)).OrderBy(pair => pair.Moment).ToList();
        var back = forth.Where(pair => pair.Moment > 0 && pair.Moment < Length).Select(pair => (2 * Length - pair.Moment, pair.entry)).Reverse();
        cycle = [.. forth, .. Wrap == ClipWrap.PingPong ? back : []];
        cycleLength = Wrap == ClipWrap.PingPong ? 2 * Length : Length;
    }

    public string Name { get; private set; }
    public double Length { get; }
    public ClipWrap Wrap { get; }

    /// <summary>Poses a node as it is at a time. No event fires.</summary>
    /// <param name="node">The node that the tracks' paths start from.</param>
    /// <param name="time">Seconds since the start, whole rounds included.</param>
    /// <param name="weight">Below 1 it only goes that far from the present pose.</param>
    public void Sample(Node node, double time, float weight = 1)
    {
        var inside = Inside(time);
        foreach (var track in tracks)
            track.Apply(node, inside, weight);
    }

    /// <summary>The same clip under another name.</summary>
    internal AnimationClip Named(string name)
    {
        var copy = (AnimationClip)MemberwiseClone();
        copy.Name = name;
        return copy;
    }

    internal ReadOnlySpan<AnimationTrack> Tracks => tracks;

    /// <summary>The time within the clip, after all loops and turns.</summary>
    internal double Inside(double time)
    {
        if (Wrap == ClipWrap.Once)
            return Math.Clamp(time, 0, Length);
        var rest = time - Math.Floor(time / cycleLength) * cycleLength;
        return rest > Length ? cycleLength - rest : rest;
    }

    /// <summary>The moment of an event, counted through all rounds; null when there is none any more.</summary>
    internal double? MomentOf(long number) =>
        cycle.Length == 0 || (Wrap == ClipWrap.Once && number >= cycle.Length) ? null
        : number / cycle.Length * cycleLength + cycle[number % cycle.Length].Moment;

    internal ClipEvent EventOf(long number) => cycle[number % cycle.Length].Event;

    /// <summary>The number of the first event at or after a time.</summary>
    internal long EventAfter(double time)
    {
        var number = Wrap == ClipWrap.Once ? 0 : (long)Math.Max(0, time / cycleLength - 1) * cycle.Length;
        while (MomentOf(number) < time)
            number++;
        return number;
    }
}
