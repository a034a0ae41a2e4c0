namespace Quorvex.Content;

/// <summary>Records a sound as its plan says.</summary>
internal static class Studio
{
    /// <summary>Seconds of a loop that are played before it, so that it begins with the room's answer to its own end.</summary>
    private const double RunUp = 4;

    /// <summary>What is left of a sound when it may end.</summary>
    private const float Silence = 0.0005f;

    /// <exception cref="FormatException">Something in the plan cannot be played.</exception>
    public static Stereo Record(SoundPlan plan, IReadOnlyDictionary<string, Layer[]> instruments)
    {
        var (dry, room) = (new Stereo(0), new Stereo(0));
        foreach (var (number, layer) in plan.Layers.Index())
            LayerPlayer.Play(layer, new(0, 0, 1, 1), 0, dry, room, plan.Room, $"{number}");
        foreach (var (name, notes) in plan.Play)
            Play(name, Notes(notes), 1, 0, plan.Room);
        var length = 0;
        if (plan.Music is { } music)
        {
            var score = Score.Read(music);
            length = music.Loop ? Stereo.Samples(score.Length) : 0;
            foreach (var (name, part) in music.Parts)
                Play(part.Plays, score.Parts[name], part.Volume, part.Pan, part.Room);
        }

        if (length > 0)
        {
            var runUp = Math.Min(length, Stereo.Samples(RunUp));
            (dry, room) = (dry.Fold(length).Cut(-runUp, length + runUp), room.Fold(length).Cut(-runUp, length + runUp));
            return Finish(Mix(dry, room, plan)).Cut(runUp, length);
        }
        var tail = Stereo.Samples(plan.RoomTime);
        dry.Grow(dry.Length + tail);
        room.Grow(dry.Length);
        return End(Finish(Mix(dry, room, plan)));

        void Play(string name, IEnumerable<Note> notes, float volume, float pan, float share)
        {
            if (!instruments.TryGetValue(name, out var layers))
                throw new FormatException($"there is no instrument {name}");
            foreach (var (number, note) in notes.Index())
                foreach (var (layer, player) in layers.Index())
                    LayerPlayer.Play(player, note with { Volume = note.Volume * volume }, pan, dry, room, share, $"{name} {number} {layer}");
        }
    }

    private static Stereo Mix(Stereo dry, Stereo room, SoundPlan plan)
    {
        dry.Add(Room.Answer(room, plan.RoomTime), 0.35f);
        return dry;
    }

    /// <summary>Takes out what is too low to be heard.</summary>
    private static Stereo Finish(Stereo sound)
    {
        Filter left = default, right = default;
        left.Tune(35, 0.7f);
        right.Tune(35, 0.7f);
        for (var i = 0; i < sound.Length; i++)
        {
            left.Run(sound.Left[i]);
            right.Run(sound.Right[i]);
            (sound.Left[i], sound.Right[i]) = (left.High, right.High);
        }
        return sound;
    }

    /// <summary>Cuts the silence at the end and fades into it.</summary>
    private static Stereo End(Stereo sound)
    {
        var peak = sound.Left.Concat(sound.Right).Max(Math.Abs);
        var end = sound.Length;
        while (end > 0 && Math.Max(Math.Abs(sound.Left[end - 1]), Math.Abs(sound.Right[end - 1])) <= peak * Silence)
            end--;
        var fade = Math.Min(end, Sound.Rate / 50);
        for (var i = 0; i < fade; i++)
        {
            sound.Left[end - 1 - i] *= i / (float)fade;
            sound.Right[end - 1 - i] *= i / (float)fade;
        }
        return sound.Cut(0, end);
    }

    private static IEnumerable<Note> Notes(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(entry =>
        entry.Split(':') is [var time, var name] && Partials.Numbers(time) is [var start]
            ? new Note(start, 0.1, Pitch.Waves(Pitch.Parse(name.TrimEnd('!', '?'))), name[^1] switch { '!' => 1, '?' => 0.5f, _ => 0.75f })
            : throw new FormatException($"\"{entry}\" is no note with its time, such as 0.2:c5"));
}
