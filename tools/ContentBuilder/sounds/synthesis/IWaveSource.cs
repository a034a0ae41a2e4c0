namespace Quorvex.Content;

/// <summary>Makes the raw wave of a layer, a few samples at a time.</summary>
internal interface IWaveSource
{
    void Fill(Span<float> samples, float pitch);
}

/// <summary>A wave with edges, which are rounded so that no false tones arise.</summary>
internal sealed class Oscillator(Wave wave, float width, float start) : IWaveSource
{
    private float _phase = start;

    public void Fill(Span<float> samples, float pitch)
    {
        var step = Math.Min(0.49f, pitch / Sound.Rate);
        for (var i = 0; i < samples.Length; i++)
        {
            samples[i] = wave switch
            {
                Wave.Saw => 2 * _phase - 1 - Edge(_phase, step),
                Wave.Pulse => (_phase < width ? 1 : -1) + Edge(_phase, step) - Edge((_phase + 1 - width) % 1, step) + 1 - 2 * width,
                _ => 4 * MathF.Abs(_phase - 0.5f) - 1,
            };
            _phase += step;
            if (_phase >= 1)
                _phase -= 1;
        }
    }

    private static float Edge(float phase, float step)
    {
        if (phase < step)
            return phase / step is var after ? after + after - after * after - 1 : 0;
        return phase > 1 - step && (phase - 1) / step is var before ? before * before + before + before + 1 : 0;
    }
}

internal sealed class NoiseSource(string seed) : IWaveSource
{
    private readonly Noise _noise = new(seed);

    public void Fill(Span<float> samples, float pitch)
    {
        foreach (ref var sample in samples)
            sample = _noise.Next();
    }
}

/// <summary>Single clicks at chance moments: a crackling fire, beans in a shaker.</summary>
internal sealed class Sparks(string seed) : IWaveSource
{
    private readonly Noise _noise = new(seed);

    public void Fill(Span<float> samples, float pitch)
    {
        var rarity = 1 - 2 * pitch / Sound.Rate;
        foreach (ref var sample in samples)
            sample = _noise.Next() > rarity ? 4 * _noise.Next() : 0;
    }
}
