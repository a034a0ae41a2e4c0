namespace Quorvex.Content;

/// <summary>Chance that comes out the same in every build.</summary>
internal sealed class Noise
{
    private uint state = 2166136261;

    public Noise(string seed)
    {
        foreach (var letter in seed)
            state = (state ^ letter) * 16777619;
        state |= 1;
    }

    /// <summary>From -1 to 1.</summary>
    public float Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)state / 2147483648f;
    }
}
