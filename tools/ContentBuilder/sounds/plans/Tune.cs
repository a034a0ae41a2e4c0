using System.Text.Json.Serialization;

namespace Quorvex.Content;

/// <summary>A few notes in free time: "0:c5 0.08:e5!". "!" is loud, "~" gentle, "?" soft, "+" joins notes.</summary>
[JsonConverter(typeof(WrittenReader<Tune>))]
internal sealed record Tune(Note[] Notes) : IWritten<Tune>
{
    /// <summary>For instruments that sound as long as they are held.</summary>
    private const double Held = 0.1;

    public static Tune Parse(string text) => new([.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).SelectMany(entry =>
        entry.Split(':') is [var time, var marks] && Rows.Parse(time) is [[var start]]
            ? marks.TrimEnd(Note.Strengths).Split('+').Select(name => new Note(start, Held, Pitch.Waves(Pitch.Parse(name)), Note.Strength(marks)))
            : throw new FormatException($"\"{entry}\" is no note with its time, such as 0.2:c5"))]);
}
