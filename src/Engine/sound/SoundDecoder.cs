using System.Buffers.Binary;

namespace Quorvex;

/// <summary>Unpacks a sound from its start, a slice of a few samples at a time.</summary>
internal sealed class SoundDecoder(Sound sound)
{
    private Predictor left, right;
    private int at, framesLeft, slicesLeft;

    /// <summary>By the slice's four scale bits and a sample's three.</summary>
    public static int[] Misses { get; } = MakeMisses();

    public void Rewind() => (at, framesLeft, slicesLeft) = (sound.Start + Sound.HeaderSize, sound.Frames, 0);

    /// <summary>The next samples, for both ears one after the other.</summary>
    /// <returns>How many frames there are; 0 at the end.</returns>
    public int Next(Span<short> stereo)
    {
        if (framesLeft == 0)
            return 0;
        if (slicesLeft == 0)
            StartBlock();
        Unpack(ref left, stereo);
        if (sound.Channels == 2)
            Unpack(ref right, stereo[1..]);
        else
            for (var i = 0; i < 2 * Sound.SliceLength; i += 2)
                stereo[i + 1] = stereo[i];
        slicesLeft--;
        var count = Math.Min(framesLeft, Sound.SliceLength);
        framesLeft -= count;
        return count;
    }

    private void StartBlock()
    {
        at += Sound.HeaderSize;
        left = Predictor.Read(sound.File.AsSpan(at));
        at += Sound.StateSize;
        if (sound.Channels == 2)
        {
            right = Predictor.Read(sound.File.AsSpan(at));
            at += Sound.StateSize;
        }
        slicesLeft = Math.Min(Sound.BlockSlices, Sound.SlicesFor(framesLeft));
    }

    private void Unpack(ref Predictor predictor, Span<short> stereo)
    {
        var slice = BinaryPrimitives.ReadUInt64BigEndian(sound.File.AsSpan(at));
        at += Sound.SliceSize;
        var scale = (int)(slice >> 60) << 3;
        for (var i = 0; i < Sound.SliceLength; i++)
        {
            slice <<= i == 0 ? 4 : 3;
            var miss = Misses[scale | (int)(slice >> 61)];
            var sample = Math.Clamp(predictor.Guess + miss, short.MinValue, short.MaxValue);
            predictor.Learn(sample, miss);
            stereo[2 * i] = (short)sample;
        }
    }

    private static int[] MakeMisses()
    {
        ReadOnlySpan<double> steps = [0.75, 2.5, 4.5, 7];
        var misses = new int[16 * 8];
        for (var i = 0; i < misses.Length; i++)
        {
            var scale = Math.Round(Math.Pow((i >> 3) + 1, 2.75));
            var size = (int)Math.Round(scale * steps[(i & 7) >> 1], MidpointRounding.AwayFromZero);
            misses[i] = (i & 1) == 0 ? size : -size;
        }
        return misses;
    }
}
