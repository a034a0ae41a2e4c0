namespace Quorvex.Content;

/// <summary>Records a sound as its plan says.</summary>
internal static class Studio
{
    /// <summary>Seconds of a loop that are played before it, so that it begins with the room's answer to its own end.</summary>
    private const double RunUp = 4;

    /// <summary>What is left of a sound when it may end.</summary>
    private const float Silence = 0.0005f;

    /// <summary>Nobody strikes twice alike: how much higher and louder (in decibels) than written each take is.</summary>
    private static readonly (float Pitch, double Loudness)[] Takes = [(1, 0), (1.03f, -1.5), (0.97f, 0.7), (1.015f, 1.5), (0.985f, -0.7)];

    public static int MostTakes => Takes.Length;

    /// <param name="plan">Checked before.</param>
    /// <param name="instruments">All that the plan names.</param>
    /// <param name="take">The first is 0.</param>
    public static Stereo Record(SoundPlan plan, IReadOnlyDictionary<string, Layer[]> instruments, int take)
    {
        var (pitch, louder) = Takes[take];
        plan = plan with { Loudness = plan.Loudness + louder };
        var (dry, room) = (new Stereo(0), new Stereo(0));
        foreach (var (number, layer) in plan.Layers.Index())
            PlayLayer(layer, new(0, 0, 1, 1), 0, plan.Room, $"{number}");
        foreach (var (name, tune) in plan.Play)
            Play(name, tune.Notes, 1, 0, plan.Room);
        if (plan.Music is not { } music)
            return RecordOnce();

        var score = Score.Read(music, (_, text) => throw new InvalidOperationException(text));
        var length = Stereo.Samples(score.Length);
        dry.Grow(length + Stereo.Samples(LayerPlayer.Longest));
        room.Grow(dry.Length);
        foreach (var (name, part) in music.Parts)
            Play(part.Plays, score.Parts[name], part.Volume, part.Pan, part.Room);
        if (!music.Loop)
            return RecordOnce();
        var runUp = Math.Min(length, Stereo.Samples(RunUp));
        (dry, room) = (dry.Fold(length).Cut(-runUp, length + runUp), room.Fold(length).Cut(-runUp, length + runUp));
        return Finish(dry, room, plan).Cut(runUp, length);

        Stereo RecordOnce()
        {
            dry.Grow(dry.Length + Stereo.Samples(plan.RoomTime));
            room.Grow(dry.Length);
            return End(Finish(dry, room, plan));
        }

        void Play(string name, IReadOnlyList<Note> notes, float volume, float pan, float share)
        {
            for (var i = 0; i < notes.Count; i++)
                foreach (var (number, layer) in instruments[name].Index())
                    PlayLayer(layer, notes[i] with { Volume = notes[i].Volume * volume }, pan, share, $"{name} {i} {number}");
        }

        void PlayLayer(Layer layer, Note note, float pan, float share, string seed) =>
            LayerPlayer.Play(layer with { Pitch = layer.Pitch * pitch }, note, pan, dry, room, share, $"{seed} {take}");
    }

    private static Stereo Finish(Stereo dry, Stereo room, SoundPlan plan)
    {
        dry.Add(Room.Answer(room, plan.RoomTime), 0.35f);
        CutDepths(dry);
        dry.Scale((float)Math.Pow(10, (plan.Loudness - Loudness.Of(dry, plan.Music is not null)) / 20));
        Limiter.Run(dry);
        return dry;
    }

    /// <summary>What is too low to be heard only takes strength from the rest.</summary>
    private static void CutDepths(Stereo sound)
    {
        foreach (var side in (float[][])[sound.Left, sound.Right])
        {
            Filter filter = default;
            filter.Tune(35, 0.7f);
            filter.Run(side, Pass.High);
        }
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
}
