using System.Globalization;

namespace Quorvex.Content;

/// <summary>Pure waves that fade one by one, as in anything that is struck.</summary>
internal sealed class Partials : IWaveSource
{
    private readonly Partial[] _partials;
    private float _pitch;

    /// <param name="text">See <see cref="Layer.Partials"/>.</param>
    /// <param name="ring">Multiplies all times.</param>
    /// <exception cref="FormatException">The text cannot be read.</exception>
    public Partials(string text, float ring) => _partials = [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(part =>
    {
        var numbers = Numbers(part);
        return new Partial
        {
            Ratio = numbers[0],
            Sine = 0,
            Cosine = numbers.Length > 1 ? numbers[1] * numbers[1] : 1,
            // Seconds until a thousandth is left.
            Fade = numbers.Length > 2 ? MathF.Exp(-6.9f / (numbers[2] * ring * Sound.Rate)) : 1,
        };
    })];

    public void Fill(Span<float> samples, float pitch)
    {
        samples.Clear();
        for (var i = 0; i < _partials.Length; i++)
        {
            ref var partial = ref _partials[i];
            if (pitch != _pitch)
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
        _pitch = pitch;
    }

    /// <exception cref="FormatException">The text cannot be read.</exception>
    public static float[] Numbers(string text) => Array.ConvertAll(text.Split(':'), part =>
        float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : throw new FormatException($"\"{text}\" must be numbers with colons between them"));

    private struct Partial
    {
        public float Ratio, Sine, Cosine, TurnSine, TurnCosine, Fade;
    }
}
