using System.Buffers.Binary;

namespace Quorvex;

/// <summary>Packs samples into the form that <see cref="Sound"/> reads.</summary>
internal static class SoundPacker
{
    /// <summary>The nearest step for a miss of -8 to 8 times the slice's scale.</summary>
    private static readonly int[] Steps = [7, 7, 7, 5, 5, 3, 3, 1, 0, 0, 2, 2, 4, 4, 6, 6, 6];

    private static readonly int[] Scales = [.. Enumerable.Range(1, 16).Select(number => (int)Math.Round(Math.Pow(number, 2.75)))];

    /// <param name="channels">One or two, equally long, with samples from -1 to 1.</param>
    public static byte[] Pack(params float[][] channels)
    {
        var frames = channels[0].Length;
        var samples = Array.ConvertAll(channels, channel =>
            Array.ConvertAll(channel, value => (int)Math.Clamp(MathF.Round(value * 32767), short.MinValue, short.MaxValue)));
        var predictors = Array.ConvertAll(channels, _ => Predictor.Start);
        var scales = new int[channels.Length];

        using var file = new MemoryStream();
        Write((ulong)Sound.Magic << 32 | (uint)frames);
        const int most = Sound.SliceLength * Sound.BlockSlices;
        Span<byte> state = stackalloc byte[Sound.StateSize];
        for (var block = 0; block < frames; block += most)
        {
            var length = Math.Min(most, frames - block);
            Write(Sound.BlockHeader(channels.Length, length, Sound.HeaderSize + channels.Length * (Sound.StateSize + Sound.SliceSize * Sound.SlicesFor(length))));
            for (var c = 0; c < channels.Length; c++)
            {
                predictors[c].Write(state);
                predictors[c] = Predictor.Read(state); // as the player will have it
                file.Write(state);
            }
            for (var at = block; at < block + length; at += Sound.SliceLength)
                for (var c = 0; c < channels.Length; c++)
                    Write(Slice(samples[c].AsSpan(at, Math.Min(Sound.SliceLength, block + length - at)), ref predictors[c], ref scales[c]));
        }
        return file.ToArray();

        void Write(ulong word)
        {
            Span<byte> bytes = stackalloc byte[8];
            BinaryPrimitives.WriteUInt64BigEndian(bytes, word);
            file.Write(bytes);
        }
    }

    /// <summary>Tries all scales, beginning with the last one, and takes that which comes nearest to the samples.</summary>
    private static ulong Slice(ReadOnlySpan<int> samples, ref Predictor predictor, ref int lastScale)
    {
        var (least, best, bestSlice, bestScale) = (long.MaxValue, predictor, 0ul, 0);
        for (var i = 0; i < 16; i++)
        {
            var scale = (lastScale + i) & 15;
            var (trial, slice, error, share) = (predictor, (ulong)scale, 0L, 1f / Scales[scale]);
            foreach (var sample in samples)
            {
                var guess = trial.Guess;
                var step = Steps[8 + Divide(sample - guess, share)];
                var miss = SoundDecoder.Misses[scale << 3 | step];
                var heard = Math.Clamp(guess + miss, short.MinValue, short.MaxValue);
                var strain = trial.Strain;
                error += (long)(sample - heard) * (sample - heard) + strain * strain;
                if (error >= least)
                    break;
                trial.Learn(heard, miss);
                slice = slice << 3 | (uint)step;
            }
            if (error < least)
                (least, best, bestSlice, bestScale) = (error, trial, slice << 3 * (Sound.SliceLength - samples.Length), scale);
        }
        (predictor, lastScale) = (best, bestScale);
        return bestSlice;
    }

    /// <summary>Rounded and up to 8, but never to 0: there is no step without a size.</summary>
    private static int Divide(int miss, float share) =>
        miss < 0 ? -Math.Clamp((int)(0.5f - miss * share), 1, 8) : Math.Clamp((int)(0.5f + miss * share), 1, 8);
}
