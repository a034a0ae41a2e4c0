namespace Quorvex.Content;

/// <summary>
/// Turns bars into notes. A bar lasts as long as any other, divided evenly among its marks: "d5" a note, "1" to "9" a tone
/// of the chord, "b" its bass and "v" the fifth to it, "x" a beat of a drum, "-" holds, "." rests, "!" is loud, "?" soft,
/// "+" joins notes.
/// </summary>
internal sealed class Score
{
    /// <summary>Nobody plays to the hundredth of a second, nor every note equally loud.</summary>
    private const double Looseness = 0.007;
    private const float Unevenness = 0.1f;

    private readonly Music _music;
    private readonly double _barLength;

    private Score(Music music) => (_music, _barLength) = (music, music.Beats * 60 / music.Tempo);

    public double Length { get; private set; }

    public Dictionary<string, List<Note>> Parts { get; } = [];

    /// <exception cref="FormatException">Something in it cannot be played.</exception>
    public static Score Read(Music music)
    {
        var score = new Score(music);
        foreach (var part in music.Parts.Keys)
            score.Parts[part] = [];
        foreach (var name in music.Form.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            score.Add(music.Sections.GetValueOrDefault(name) ?? throw new FormatException($"there is no section {name}"), name);
        return score;
    }

    private void Add(Dictionary<string, string> section, string name)
    {
        var bars = section.ToDictionary(line => line.Key, line => line.Value.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries));
        var count = bars.Count == 0 ? 0 : bars.Values.Max(line => line.Length);
        var chords = bars.GetValueOrDefault("chords") ?? [];
        foreach (var (part, line) in bars.Where(line => line.Key != "chords"))
        {
            if (!Parts.TryGetValue(part, out var notes))
                throw new FormatException($"section {name} has notes for {part}, which is no part");
            if (count % line.Length != 0)
                throw new FormatException($"section {name} has {count} bars, but {part} has {line.Length}");
            var from = Pitch.Parse(_music.Parts[part].From);
            var random = new Noise(part + name + notes.Count);
            for (var bar = 0; bar < count; bar++)
                AddBar(notes, line[bar % line.Length], chords.Length == 0 ? [] : chords[bar % chords.Length].Split(' '), Length + bar * _barLength, from, random);
        }
        Length += count * _barLength;
    }

    private void AddBar(List<Note> notes, string bar, string[] chords, double start, int from, Noise random)
    {
        var marks = bar.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i < marks.Length; i++)
        {
            if (marks[i] is "-" or ".")
                continue;
            var end = i + 1;
            while (end < marks.Length && marks[end] == "-")
                end++;
            var chord = chords.Length == 0 ? null : Chord.Parse(chords[i * chords.Length / marks.Length]);
            var (at, to) = (At(i), At(end));
            var strength = marks[i][^1] switch { '!' => 1, '?' => 0.55f, _ => 0.78f };
            foreach (var mark in marks[i].TrimEnd('!', '?').Split('+'))
                notes.Add(new(Math.Max(0, at + random.Next() * Looseness), to - at, Pitch.Waves(Tone(mark, chord, from)),
                    strength * (1 + random.Next() * Unevenness)));
        }

        double At(int mark)
        {
            var beat = (double)mark * _music.Beats / marks.Length;
            // The second half of a beat begins late, and what is before it lasts as much longer.
            var part = beat - Math.Floor(beat);
            var late = part < 0.5 ? part * 2 * _music.Swing : (1 - part) * 2 * _music.Swing;
            return start + (beat + late) * _barLength / _music.Beats;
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
