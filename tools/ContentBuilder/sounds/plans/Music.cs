using System.Text.Json.Serialization;

namespace Quorvex.Content;

/// <summary>A piece of music: who plays, and what each has to play in which section.</summary>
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

    /// <summary>Chords and the parts' notes. Shorter lines begin again until the longest ends.</summary>
    public Dictionary<string, Dictionary<string, Bars>> Sections { get; init; } = [];
}

/// <summary>A player and his place in the room.</summary>
internal sealed record Part
{
    public required string Plays { get; init; }
    public float Volume { get; init; } = 1;
    public float Pan { get; init; }
    public float Room { get; init; } = 0.2f;

    /// <summary>Tones of the chord are counted from here.</summary>
    public string From { get; init; } = "c4";
}

/// <summary>The marks of each bar; "|" stands between two.</summary>
[JsonConverter(typeof(WrittenReader<Bars>))]
internal sealed record Bars(string[][] Marks) : IWritten<Bars>
{
    public int Count => Marks.Length;
    public string[] this[int index] => Marks[index];

    public static Bars Parse(string text)
    {
        var bars = text.Split('|').Select(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries)).Where(bar => bar.Length > 0).ToArray();
        return bars.Length > 0 ? new(bars) : throw new FormatException("there is no bar");
    }
}
