namespace Quorvex.Content;

/// <summary>Pure waves that fade one by one, as in anything that is struck.</summary>
internal sealed class Partials : IWaveSource
{
    private readonly Partial[] partials;
    private float pitch;

    /// <param name="partials">See <see cref="Layer.Partials"/>.</param>
    /// <param name="ring">Multiplies all times.</param>
    public Partials(Rows partials, float ring) => this.partials = [.. partials.Select(partial => new Partial
    {
        Ratio = partial[0],
        Cosine = partial.Length > 1 ? partial[1] * partial[1] : 1,
        // Seconds until a thousandth is left.
        Fade = partial.Length > 2 ? MathF.Exp(-6.9f / (partial[2] * ring * Sound.Rate)) : 1,
    })];

    public void Fill(Span<float> samples, float pitch)
    {
        samples.Clear();
        for (var i = 0; i < partials.Length; i++)
        {
            ref var partial = ref partials[i];
            if (pitch != this.pitch)
            {
                var angle = MathF.Tau * partial.Ratio * pitch / Sound.Rate;
                (partial.TurnSine, partial.TurnCosine) = angle < 2.8f ? (MathF.Sin(angle) * partial.Fade, MathF.Cos(angle) * partial.Fade) : (0, 0);
            }
            var (sine, cosine, turnSine, turnCosine) = (partial.Sine, partial.Cosine, partial.TurnSine, partial.TurnCosine);
            for (var at = 0; at < samples.Length; at++)
            {
                samples[at] += sine;
                (sine, cosine) = (sine * turnCosine + cosine * turnSine, cosine * turnCosine - sine * turnSine);
            }
            (partial.Sine, partial.Cosine) = (sine, cosine);
        }
        this.pitch = pitch;
    }

    private struct Partial
    {
        public float Ratio, Sine, Cosine, TurnSine, TurnCosine, Fade;
    }
}
