namespace Quorvex.Content;

/// <summary>A string: what was plucked runs round and round and loses a little of its height each time.</summary>
internal sealed class PluckedString : IWaveSource
{
    private readonly float[] _round;
    private readonly float _softness, _loss, _fraction;
    private int _at;
    private float _last, _lastIn, _lastOut;

    public PluckedString(float pitch, float ring, float softness, string seed)
    {
        _softness = 0.5f * softness;
        _loss = MathF.Exp(-6.9f / (ring * pitch));
        // A string is no whole number of samples long: the last filter stands for the rest.
        var length = Sound.Rate / pitch - _softness;
        _round = new float[(int)(length - 0.2f)];
        var rest = length - _round.Length;
        _fraction = (1 - rest) / (1 + rest);

        var noise = new Noise(seed);
        float smooth = 0, mean = 0;
        var pluck = new float[_round.Length];
        for (var i = 0; i < pluck.Length; i++)
        {
            smooth += (noise.Next() - smooth) * (1 - 0.8f * softness);
            pluck[i] = smooth;
            mean += smooth / pluck.Length;
        }
        // Plucked at a seventh of its length, it lacks every seventh overtone.
        for (var i = 0; i < pluck.Length; i++)
            _round[i] = pluck[i] - mean - 0.9f * (pluck[(i + pluck.Length / 7) % pluck.Length] - mean);
    }

    public void Fill(Span<float> samples, float pitch)
    {
        var (round, at, last, lastIn, lastOut) = (_round, _at, _last, _lastIn, _lastOut);
        foreach (ref var sample in samples)
        {
            var heard = round[at];
            sample = heard;
            var dulled = _loss * (heard + (last - heard) * _softness);
            last = heard;
            lastOut = _fraction * (dulled - lastOut) + lastIn;
            lastIn = dulled;
            round[at] = lastOut;
            if (++at == round.Length)
                at = 0;
        }
        (_at, _last, _lastIn, _lastOut) = (at, last, lastIn, lastOut);
    }
}
