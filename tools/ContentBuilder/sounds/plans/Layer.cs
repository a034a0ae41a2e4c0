namespace Quorvex.Content;

internal enum Wave { Partials, Triangle, Saw, Pulse, Noise, Sparks, String }

/// <summary>
/// One of the voices that make up an instrument or an effect. Pitches are in waves a second, or in multiples of the note
/// where an instrument plays one. Volumes are as the ear feels them: 0.5 is about half as loud.
/// </summary>
internal sealed record Layer
{
    public Wave Wave { get; init; }

    /// <summary>For sparks: how many there are a second.</summary>
    public Line Pitch { get; init; } = Line.Parse("1");

    public required Line Volume { get; init; }

    /// <summary>Seconds to fade out when the note ends. Without it the note rings on as <see cref="Volume"/> says.</summary>
    public float Release { get; init; }

    public float Delay { get; init; }

    /// <summary>From -1 (left) to 1.</summary>
    public float Pan { get; init; }

    /// <summary>"ratio:volume:seconds" for each partial; one without seconds does not fade by itself. High notes ring shorter.</summary>
    public Rows Partials { get; init; } = Rows.Parse("1:1");

    /// <summary>How much of a pulse is up.</summary>
    public float Width { get; init; } = 0.5f;

    /// <summary>For strings: seconds that middle c rings.</summary>
    public float Ring { get; init; } = 2;

    /// <summary>For strings: from 0 (bright) to 1.</summary>
    public float Softness { get; init; } = 0.5f;

    /// <summary>Cuts what is above this pitch.</summary>
    public Line? Low { get; init; }

    /// <summary>Cuts what is below.</summary>
    public Line? High { get; init; }

    /// <summary>Leaves what is around it.</summary>
    public Line? Band { get; init; }

    /// <summary>How sharply filters stand out at their own pitch.</summary>
    public float Edge { get; init; } = 0.7f;

    /// <summary>What a body of wood or brass adds: "pitch:volume" for each resonance.</summary>
    public Rows Body { get; init; } = Rows.Parse("");

    /// <summary>Width of the wavering in hundredths of a half tone, and waves a second.</summary>
    public Line? Vibrato { get; init; }
    public float VibratoSpeed { get; init; } = 5.2f;
}
