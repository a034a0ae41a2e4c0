namespace Quorvex.Content;

/// <summary>
/// Turns bars into notes. A bar lasts as long as any other, divided evenly among its marks: "d5" a note, "1" to "9" a tone
/// of the chord, "b" its bass and "v" the fifth to it, "x" a beat of a drum, "-" holds, "." rests, "!" is loud, "~" gentle,
/// "?" soft, "+" joins notes.
/// </summary>
internal sealed class Score
{
    private const string Chords = "chords";

    /// <summary>Nobody plays to the hundredth of a second, nor every note equally loud.</summary>
    private const double Looseness = 0.007;
    private const float Unevenness = 0.1f;

    /// <summary>What falls on a beat is played as much louder as the rest is softer.</summary>
    private const float Stress = 0.05f;

    private readonly Music music;
    private readonly double barLength;

    private Score(Music music) => (this.music, barLength) = (music, music.Beats * 60 / music.Tempo);

    /// <summary>In seconds.</summary>
    public double Length { get; private set; }

    public Dictionary<string, List<Note>> Parts { get; } = [];

    /// <param name="music">What to read.</param>
    /// <param name="report">Takes the way to a mistake in it, and what is wrong there.</param>
    public static Score Read(Music music, Action<string, string> report)
    {
        var score = new Score(music);
        foreach (var part in music.Parts.Keys)
            score.Parts[part] = [];
        foreach (var name in music.Form.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (music.Sections.TryGetValue(name, out var section))
                score.Add(name, section, report);
            else
                report("form", $"there is no section {name}");
        }
        if (score.Length == 0)
            report("form", "no bar is played");
        return score;
    }

    private void Add(string name, Dictionary<string, Bars> section, Action<string, string> report)
    {
        var count = section.Values.Select(line => line.Count).DefaultIfEmpty().Max();
        Chord[][] chords = [];
        foreach (var (part, line) in section.OrderBy(line => line.Key != Chords))
            try
            {
                if (count % line.Count != 0)
                    throw new FormatException($"these {line.Count} bars do not fill the section's {count}");
                if (part == Chords)
                    chords = Array.ConvertAll(line.Marks, bar => Array.ConvertAll(bar, Chord.Parse));
                else if (music.Parts.TryGetValue(part, out var player))
                    Add(Parts[part], line, chords, count, Pitch.Parse(player.From), new(part + name + Parts[part].Count));
                else
                    throw new FormatException($"{part} is no part{Likeness.Hint(part, music.Parts.Keys)}");
            }
            catch (FormatException error)
            {
                report($"sections.{name}.{part}", error.Message);
            }
        Length += count * barLength;
    }

    private void Add(List<Note> notes, Bars line, Chord[][] chords, int count, int from, Noise random)
    {
        for (var bar = 0; bar < count; bar++)
            AddBar(notes, line[bar % line.Count], chords.Length == 0 ? [] : chords[bar % chords.Length], Length + bar * barLength, from, random);
    }

    private void AddBar(List<Note> notes, string[] marks, Chord[] chords, double start, int from, Noise random)
    {
        for (var i = 0; i < marks.Length; i++)
        {
            if (marks[i] is "-" or ".")
                continue;
            var end = i + 1;
            while (end < marks.Length && marks[end] == "-")
                end++;
            var chord = chords.Length == 0 ? null : chords[i * chords.Length / marks.Length];
            var (at, to) = (At(i), At(end));
            var strength = Note.Strength(marks[i]) * (i * music.Beats % marks.Length == 0 ? 1 + Stress : 1 - Stress);
            foreach (var mark in marks[i].TrimEnd(Note.Strengths).Split('+'))
                notes.Add(new(Math.Max(0, at + random.Next() * Looseness), to - at, Pitch.Waves(Tone(mark, chord, from)),
                    strength * (1 + random.Next() * Unevenness)));
        }

        double At(int mark)
        {
            var beat = (double)mark * music.Beats / marks.Length;
            // The second half of a beat begins late, and what is before it lasts as much longer.
            var part = beat - Math.Floor(beat);
            var late = part < 0.5 ? part * 2 * music.Swing : (1 - part) * 2 * music.Swing;
            return start + (beat + late) * barLength / music.Beats;
        }
    }

    private static int Tone(string mark, Chord? chord, int from) => mark switch
    {
        "x" => from,
        "b" or "v" or [>= '1' and <= '9'] when chord is null => throw new FormatException($"\"{mark}\" needs a chord"),
        "b" => chord.BassFrom(from),
        "v" => chord.BassFrom(from) + (chord.Tones.Contains((chord.Bass + 7) % 12) ? 7 : 12),
        [>= '1' and <= '9'] => chord.Tone(mark[0] - '0', from),
        _ => Pitch.Parse(mark),
    };
}
