namespace Quorvex.Content;

/// <summary>A string: what was plucked runs round and round and loses a little of its height each time.</summary>
internal sealed class PluckedString : IWaveSource
{
    private readonly float[] round;
    private readonly float softness, loss, fraction;
    private int at;
    private float last, lastIn, lastOut;

    public PluckedString(float pitch, float ring, float softness, string seed)
    {
        this.softness = 0.5f * softness;
        loss = MathF.Exp(-6.9f / (ring * pitch));
        // A string is no whole number of samples long: the last filter stands for the rest.
        var length = Sound.Rate / pitch - this.softness;
        round = new float[(int)(length - 0.2f)];
        var rest = length - round.Length;
        fraction = (1 - rest) / (1 + rest);

        var noise = new Noise(seed);
        float smooth = 0, mean = 0;
        var pluck = new float[round.Length];
        for (var i = 0; i < pluck.Length; i++)
        {
            smooth += (noise.Next() - smooth) * (1 - 0.8f * softness);
            pluck[i] = smooth;
            mean += smooth / pluck.Length;
        }
        // Plucked at a seventh of its length, it lacks every seventh overtone.
        for (var i = 0; i < pluck.Length; i++)
            round[i] = pluck[i] - mean - 0.9f * (pluck[(i + pluck.Length / 7) % pluck.Length] - mean);
    }

    public void Fill(Span<float> samples, float pitch)
    {
        var (round, at, last, lastIn, lastOut) = (this.round, this.at, this.last, this.lastIn, this.lastOut);
        foreach (ref var sample in samples)
        {
            var heard = round[at];
            sample = heard;
            var dulled = loss * (heard + (last - heard) * softness);
            last = heard;
            lastOut = fraction * (dulled - lastOut) + lastIn;
            lastIn = dulled;
            round[at] = lastOut;
            if (++at == round.Length)
                at = 0;
        }
        (this.at, this.last, this.lastIn, this.lastOut) = (at, last, lastIn, lastOut);
    }
}
