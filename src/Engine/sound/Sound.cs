using System.Buffers.Binary;

namespace Quorvex;

/// <summary>
/// An effect or a piece of music, kept as packed: "Quite OK Audio", a fifth of the plain samples. It is unpacked while it
/// plays, so that loading costs next to nothing.
/// </summary>
public sealed class Sound
{
    /// <summary>Frames a second of all sounds; most sound cards run at this rate.</summary>
    internal const int Rate = 48000;

    internal const int HeaderSize = 8, StateSize = 16, SliceSize = 8;

    /// <summary>Samples that one slice holds for one channel, and slices that a block holds for each.</summary>
    internal const int SliceLength = 20, BlockSlices = 256;
    internal const uint Magic = 0x716F6166; // "qoaf"

    private Sound(string name, byte[] file, int frames, int channels) => (Name, File, Frames, Channels) = (name, file, frames, channels);

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public double Length => Frames / (double)Rate;

    internal byte[] File { get; }
    internal int Frames { get; }
    internal int Channels { get; }

    /// <summary>Null when the file is damaged. Whoever unpacks it later need not check anything.</summary>
    internal static Sound? Read(string name, byte[] file)
    {
        if (file.Length < 2 * HeaderSize || BinaryPrimitives.ReadUInt32BigEndian(file) != Magic)
            return null;
        var frames = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(4));
        var channels = file[HeaderSize];
        if (frames <= 0 || channels is not (1 or 2))
            return null;
        var at = HeaderSize;
        for (var left = frames; left > 0; left -= SliceLength * BlockSlices)
        {
            var length = Math.Min(left, SliceLength * BlockSlices);
            var size = HeaderSize + channels * (StateSize + SliceSize * SlicesFor(length));
            if (at + size > file.Length || BinaryPrimitives.ReadUInt64BigEndian(file.AsSpan(at)) != BlockHeader(channels, length, size))
                return null;
            at += size;
        }
        return new(name, file, frames, channels);
    }

    internal static int SlicesFor(int length) => (length + SliceLength - 1) / SliceLength;

    internal static ulong BlockHeader(int channels, int length, int size) =>
        (ulong)channels << 56 | (ulong)Rate << 32 | (ulong)length << 16 | (uint)size;
}
