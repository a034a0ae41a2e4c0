namespace Quorvex.Content;

/// <summary>Makes the raw wave of a layer, a few samples at a time.</summary>
internal interface IWaveSource
{
    void Fill(Span<float> samples, float pitch);
}

/// <summary>A wave with edges, which are rounded so that no false tones arise.</summary>
internal sealed class Oscillator(Wave wave, float width, float start) : IWaveSource
{
    private float phase = start;

    public void Fill(Span<float> samples, float pitch)
    {
        var step = Math.Min(0.49f, pitch / Sound.Rate);
        for (var i = 0; i < samples.Length; i++)
        {
            samples[i] = wave switch
            {
                Wave.Saw => 2 * phase - 1 - Edge(phase, step),
                Wave.Pulse => (phase < width ? 1 : -1) + Edge(phase, step) - Edge((phase + 1 - width) % 1, step) + 1 - 2 * width,
                _ => 4 * MathF.Abs(phase - 0.5f) - 1,
            };
            phase += step;
            if (phase >= 1)
                phase -= 1;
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
    private readonly Noise noise = new(seed);

    public void Fill(Span<float> samples, float pitch)
    {
        foreach (ref var sample in samples)
            sample = noise.Next();
    }
}

/// <summary>Single clicks at chance moments: a crackling fire, beans in a shaker.</summary>
internal sealed class Sparks(string seed) : IWaveSource
{
    private readonly Noise noise = new(seed);

    public void Fill(Span<float> samples, float pitch)
    {
        var rarity = 1 - 2 * pitch / Sound.Rate;
        foreach (ref var sample in samples)
            sample = noise.Next() > rarity ? 4 * noise.Next() : 0;
    }
}
