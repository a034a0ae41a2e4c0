/*
 * Keeps the running state of an adaptive linear predictor: four past samples and a weight for
 * each. For each sample, Guess comes first, then Learn adjusts the weights and moves the sample
 * into the history. Read and Write carry this state as 16 bytes. Both sides must learn the same
 * values in the same order, or their guesses drift apart.
 */
using System.Buffers.Binary;

namespace Quorvex;

/// <summary>Guesses the next sample of a channel from the last four and learns from each miss. Packer and player share it.</summary>
internal struct Predictor
{
    /// <summary>
    /// Oldest first: last4 is the newest sample.
    /// </summary>
    private int last1, last2, last3, last4;
    private int weight1, weight2, weight3, weight4;

    /// <summary>
    /// Weights of -1 and 2 in units of 1/8192 continue a straight line: after 100 and 110 the guess
    /// is 220 - 100 = 120.
    /// </summary>
    public static Predictor Start => new() { weight3 = -(1 << 13), weight4 = 1 << 14 };

    public readonly int Guess => (last1 * weight1 + last2 * weight2 + last3 * weight3 + last4 * weight4) >> 13;

    /// <summary>How far the weights have grown beyond what guesses well; 0 for sound ones.</summary>
    public readonly long Strain =>
        Math.Max(0, (((long)weight1 * weight1 + (long)weight2 * weight2 + (long)weight3 * weight3 + (long)weight4 * weight4) >> 18) - 0x8FF);

    /// <summary>
    /// The weights must change before the history shifts, as their steps take the signs of the
    /// samples behind the guess.
    /// </summary>
    public void Learn(int sample, int miss)
    {
        // The shift rounds down, so a miss of 15 changes nothing while -1 gives a step of -1.
        var step = miss >> 4;
        weight1 += last1 < 0 ? -step : step;
        weight2 += last2 < 0 ? -step : step;
        weight3 += last3 < 0 ? -step : step;
        weight4 += last4 < 0 ? -step : step;
        (last1, last2, last3, last4) = (last2, last3, last4, sample);
    }

    public static Predictor Read(ReadOnlySpan<byte> state) => new()
    {
        last1 = BinaryPrimitives.ReadInt16BigEndian(state),
        last2 = BinaryPrimitives.ReadInt16BigEndian(state[2..]),
        last3 = BinaryPrimitives.ReadInt16BigEndian(state[4..]),
        last4 = BinaryPrimitives.ReadInt16BigEndian(state[6..]),
        weight1 = BinaryPrimitives.ReadInt16BigEndian(state[8..]),
        weight2 = BinaryPrimitives.ReadInt16BigEndian(state[10..]),
        weight3 = BinaryPrimitives.ReadInt16BigEndian(state[12..]),
        weight4 = BinaryPrimitives.ReadInt16BigEndian(state[14..]),
    };

    /// <summary>
    /// Needs 16 bytes, in the order Read expects; values must fit 16 bits, since the casts drop the
    /// rest.
    /// </summary>
    public readonly void Write(Span<byte> state)
    {
        BinaryPrimitives.WriteInt16BigEndian(state, (short)last1);
        BinaryPrimitives.WriteInt16BigEndian(state[2..], (short)last2);
        BinaryPrimitives.WriteInt16BigEndian(state[4..], (short)last3);
        BinaryPrimitives.WriteInt16BigEndian(state[6..], (short)last4);
        BinaryPrimitives.WriteInt16BigEndian(state[8..], (short)weight1);
        BinaryPrimitives.WriteInt16BigEndian(state[10..], (short)weight2);
        BinaryPrimitives.WriteInt16BigEndian(state[12..], (short)weight3);
        BinaryPrimitives.WriteInt16BigEndian(state[14..], (short)weight4);
    }
}
