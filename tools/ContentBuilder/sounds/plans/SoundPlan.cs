namespace Quorvex.Content;

/// <summary>A sound as it is written down: layers of its own, notes of instruments in free time, bars of music, or all of them.</summary>
internal sealed record SoundPlan
{
    /// <summary>Of the loudest moment of an effect, or of a whole piece of music; 0 would be the loudest wave there is.</summary>
    public double Loudness { get; init; } = -20;

    /// <summary>How much of it the room gives back, and for how many seconds.</summary>
    public float Room { get; init; } = 0.1f;
    public float RoomTime { get; init; } = 0.7f;

    /// <summary>How often it is recorded, each time a little different, for what a crowd does again and again.</summary>
    public int Takes { get; init; } = 1;

    /// <summary>Music steps back for it.</summary>
    public bool Solo { get; init; }

    public Layer[] Layers { get; init; } = [];

    /// <summary>What each instrument plays.</summary>
    public Dictionary<string, Tune> Play { get; init; } = [];

    public Music? Music { get; init; }

    /// <summary>The instruments it needs.</summary>
    public IEnumerable<string> Instruments => Play.Keys.Concat(Music?.Parts.Values.Select(part => part.Plays) ?? []).Distinct();
}
