namespace Quorvex.Battle;

public readonly partial struct KSLSAction
{
    /// <summary>Scrambles the action for its way to the server, with a check byte over the part that matters most.</summary>
    /// <param name="seed">How many actions this client has sent in the battle.</param>
    public KSLSAction Transform(long seed)
    {
        var mask = Mask(seed);
        var clear = (uint)packed & 0xFFFFFF;
        return new((int)((clear | (uint)Check(mask, clear) << 24) ^ mask));
    }

    /// <summary>What was scrambled, or false when it was not made by <see cref="Transform"/> with that seed.</summary>
    public bool TryRestore(long seed, out KSLSAction action)
    {
        var mask = Mask(seed);
        var plain = (uint)packed ^ mask;
        action = new((int)(plain & 0xFFFFFF));
        return plain >> 24 == Check(mask, plain);
    }

    private static uint Mask(long seed)
    {
        var m = (uint)seed + 0x9E3779B9;
        m ^= m >> 16;
        m *= 0x7FEB352D;
        m ^= m >> 15;
        m *= 0x846CA68B;
        return m ^ m >> 16;
    }

    private static byte Check(uint mask, uint action) => (byte)((mask ^ action & 0xFFFF) * 0x9E3779B1 >> 24);
}
