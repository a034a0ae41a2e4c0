namespace Quorvex.Content;

/// <summary>Plays one note of one layer.</summary>
internal sealed class LayerPlayer
{
    /// <summary>Samples for which pitches and filters stand still.</summary>
    private const int Step = 16;

    /// <summary>Seconds that anything may ring at most.</summary>
    public const float Longest = 12;

    /// <summary>The quietest that still counts.</summary>
    private const float Silence = 0.001f;

    private readonly Layer layer;
    private readonly (float Pitch, float Volume)[] body;
    private readonly Filter[] resonances;
    private Filter low, high, band;

    private LayerPlayer(Layer layer)
    {
        this.layer = layer;
        body = [.. layer.Body.Select(part => (part[0], part.ElementAtOrDefault(1)))];
        resonances = new Filter[body.Length];
        for (var i = 0; i < body.Length; i++)
            resonances[i].Tune(body[i].Pitch, 3.5f);
    }

    /// <param name="layer">What to play.</param>
    /// <param name="note">With a pitch of 1 where the layer says its own.</param>
    /// <param name="pan">Of the instrument, beside the layer's own.</param>
    /// <param name="dry">Takes what is heard at once.</param>
    /// <param name="room">Takes what the room gives back.</param>
    /// <param name="roomShare">How much that is.</param>
    /// <param name="seed">Tells this note's noise from that of others.</param>
    public static void Play(Layer layer, Note note, float pan, Stereo dry, Stereo room, float roomShare, string seed) =>
        new LayerPlayer(layer).Play(note, Math.Clamp(pan + layer.Pan, -1, 1), dry, room, roomShare, seed);

    private void Play(Note note, float pan, Stereo dry, Stereo room, float roomShare, string seed)
    {
        // Where the layer says its own pitch, it says its own times too.
        var ring = note.Pitch == 1 ? 1 : MathF.Sqrt(261.6f / note.Pitch);
        var source = Source(note.Pitch, ring, seed);
        var end = layer.Release > 0 ? (float)note.Length + layer.Release : layer.Volume.Last == 0 ? layer.Volume.End : Longest;
        var (start, count) = (Stereo.Samples(note.Start + layer.Delay), Stereo.Samples(end));
        dry.Grow(start + count);
        room.Grow(start + count);

        // Equally loud wherever it stands.
        var (left, right) = (MathF.Cos((pan + 1) * MathF.PI / 4), MathF.Sin((pan + 1) * MathF.PI / 4));
        Span<float> samples = stackalloc float[Step];
        // From silence, since a jump would click.
        var gain = 0f;
        var (quiet, loudest) = (0, layer.Volume.Peak);
        for (var at = 0; at < count; at += Step)
        {
            var time = at / (float)Sound.Rate;
            source.Fill(samples, note.Pitch * layer.Pitch.GlideAt(time) * Waver(time));
            Shape(samples, time, note.Volume);
            var next = GainAt((at + Step) / (float)Sound.Rate, note);
            var peak = 0f;
            for (var i = 0; i < samples.Length; i++)
            {
                samples[i] *= gain + (next - gain) * i / Step;
                peak = MathF.Max(peak, MathF.Abs(samples[i]));
            }
            var heard = samples[..Math.Min(Step, count - at)];
            dry.Add(heard, start + at, left, right);
            room.Add(heard, start + at, left * roomShare, right * roomShare);
            gain = next;
            quiet = peak < Silence ? quiet + Step : 0;
            // Struck things only fade; others may swell again.
            if (quiet > Sound.Rate / 20 && layer.Wave is Wave.Partials or Wave.String && time > loudest)
                break;
        }
    }

    private IWaveSource Source(float pitch, float ring, string seed) => layer.Wave switch
    {
        Wave.Partials => new Partials(layer.Partials, ring),
        Wave.String => new PluckedString(pitch * layer.Pitch.At(0), layer.Ring * ring, layer.Softness, seed),
        Wave.Noise => new NoiseSource(seed),
        Wave.Sparks => new Sparks(seed),
        _ => new Oscillator(layer.Wave, layer.Width, 0.5f + 0.5f * new Noise(seed).Next()),
    };

    private float GainAt(float time, Note note)
    {
        var volume = layer.Volume.At(time) * note.Volume;
        if (layer.Release > 0 && time > note.Length)
            volume *= Math.Max(0, 1 - (time - (float)note.Length) / layer.Release);
        return volume * volume;
    }

    private float Waver(float time) => layer.Vibrato is null ? 1
        : MathF.Pow(2, layer.Vibrato.At(time) / 1200 * MathF.Sin(MathF.Tau * layer.VibratoSpeed * time));

    private void Shape(Span<float> samples, float time, float strength)
    {
        if (body.Length > 0)
            Resound(samples);
        Run(ref high, samples, layer.High, Pass.High, time, 1);
        Run(ref band, samples, layer.Band, Pass.Band, time, 1);
        // What is played softly is duller.
        Run(ref low, samples, layer.Low, Pass.Low, time, 0.4f + 0.6f * strength);
    }

    private void Run(ref Filter filter, Span<float> samples, Line? pitch, Pass pass, float time, float share)
    {
        if (pitch is null)
            return;
        filter.Tune(pitch.GlideAt(time) * share, layer.Edge);
        filter.Run(samples, pass);
    }

    private void Resound(Span<float> samples)
    {
        Span<float> sum = stackalloc float[Step], part = stackalloc float[Step];
        sum.Clear();
        for (var i = 0; i < body.Length; i++)
        {
            samples.CopyTo(part);
            resonances[i].Run(part, Pass.Band);
            for (var at = 0; at < Step; at++)
                sum[at] += part[at] * body[i].Volume;
        }
        sum.CopyTo(samples);
    }
}
