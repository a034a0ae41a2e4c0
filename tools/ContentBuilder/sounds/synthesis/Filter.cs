namespace Quorvex.Content;

internal enum Pass { Low, Band, High }

/// <summary>Lets pass what is below, around or above a pitch that may move.</summary>
internal struct Filter
{
    private float _first, _second, _slope, _damping, _scale, _pitch;

    public void Tune(float pitch, float edge)
    {
        if (pitch == _pitch)
            return;
        _pitch = pitch;
        _slope = MathF.Tan(MathF.PI * Math.Clamp(pitch, 10, 0.45f * Sound.Rate) / Sound.Rate);
        _damping = 1 / edge;
        _scale = 1 / (1 + _slope * (_slope + _damping));
    }

    public void Run(Span<float> samples, Pass pass)
    {
        var (first, second, slope, damping, scale) = (_first, _second, _slope, _damping, _scale);
        foreach (ref var sample in samples)
        {
            var high = (sample - (damping + slope) * first - second) * scale;
            var band = slope * high + first;
            var low = slope * band + second;
            first = slope * high + band;
            second = slope * band + low;
            sample = pass == Pass.Low ? low : pass == Pass.Band ? band : high;
        }
        (_first, _second) = (first, second);
    }

    public float Run(float sample, Pass pass)
    {
        Run(new Span<float>(ref sample), pass);
        return sample;
    }
}
