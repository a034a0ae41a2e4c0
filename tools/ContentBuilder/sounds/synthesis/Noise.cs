namespace Quorvex.Content;

/// <summary>Chance that comes out the same in every build.</summary>
internal sealed class Noise
{
    private uint _state = 2166136261;

    public Noise(string seed)
    {
        foreach (var letter in seed)
            _state = (_state ^ letter) * 16777619;
        _state |= 1;
    }

    /// <summary>From -1 to 1.</summary>
    public float Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return (int)_state / 2147483648f;
    }
}
