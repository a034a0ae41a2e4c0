namespace Quorvex.Content;

/// <summary>A sound as it is written down: layers of its own, notes of instruments in free time, bars of music, or all of them.</summary>
internal sealed record SoundPlan
{
    /// <summary>Of the loudest moment of an effect, or of a whole piece of music; 0 would be the loudest wave there is.</summary>
    public double Loudness { get; init; } = -20;

    /// <summary>How much of it the room gives back, and for how many seconds.</summary>
    public float Room { get; init; } = 0.1f;
    public float RoomTime { get; init; } = 0.7f;

    public Layer[] Layers { get; init; } = [];

    /// <summary>For each instrument its notes as "seconds:note", with "!" for loud ones.</summary>
    public Dictionary<string, string> Play { get; init; } = [];

    public Music? Music { get; init; }
}

internal sealed record Music
{
    /// <summary>Beats a minute.</summary>
    public double Tempo { get; init; } = 100;
    public int Beats { get; init; } = 4;

    /// <summary>How far the second half of each beat comes late, in beats.</summary>
    public double Swing { get; init; }

    /// <summary>The end leads back to the beginning.</summary>
    public bool Loop { get; init; }

    public Dictionary<string, Part> Parts { get; init; } = [];

    /// <summary>Names of sections in the order in which they are played.</summary>
    public string Form { get; init; } = "";

    /// <summary>Chords and the parts' notes, a bar between two "|". Shorter ones begin again until the longest ends.</summary>
    public Dictionary<string, Dictionary<string, string>> Sections { get; init; } = [];
}

internal sealed record Part
{
    public required string Plays { get; init; }
    public float Volume { get; init; } = 1;
    public float Pan { get; init; }
    public float Room { get; init; } = 0.2f;

    /// <summary>Tones of the chord are counted from here.</summary>
    public string From { get; init; } = "c4";
}
