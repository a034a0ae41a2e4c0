/*
 * Filters samples in place, with first and second carrying over from one Run to the next. Tune
 * must come before Run, since scale starts at 0 and yields silence. A copy of the struct would go
 * on with its own state.
 */
namespace Quorvex.Content;

internal enum Pass { Low, Band, High }

/// <summary>Lets pass what is below, around or above a pitch that may move.</summary>
internal struct Filter
{
    private float first, second, slope, damping, scale, pitch;

    public void Tune(float pitch, float edge)
    {
        if (pitch == this.pitch)
            return;
        this.pitch = pitch;
        // The clamp stays below half the rate, where the tangent would run to infinity.
        slope = MathF.Tan(MathF.PI * Math.Clamp(pitch, 10, 0.45f * Sound.Rate) / Sound.Rate);
        damping = 1 / edge;
        scale = 1 / (1 + slope * (slope + damping));
    }

    public void Run(Span<float> samples, Pass pass)
    {
        var (first, second, slope, damping, scale) = (this.first, this.second, this.slope, this.damping, this.scale);
        foreach (ref var sample in samples)
        {
            var high = (sample - (damping + slope) * first - second) * scale;
            var band = slope * high + first;
            var low = slope * band + second;
            first = slope * high + band;
            second = slope * band + low;
            sample = pass == Pass.Low ? low : pass == Pass.Band ? band : high;
        }
        (this.first, this.second) = (first, second);
    }

    public float Run(float sample, Pass pass)
    {
        // The span covers the parameter itself, so the result lands in sample.
        Run(new Span<float>(ref sample), pass);
        return sample;
    }
}
