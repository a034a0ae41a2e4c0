using System.Buffers.Binary;

namespace Quorvex;

/// <summary>
/// An effect or a piece of music, kept as packed: "Quite OK Audio", a fifth of the plain samples. It is unpacked while it
/// plays, so that loading costs next to nothing. A file may hold several takes of the same, one behind the other.
/// </summary>
public sealed class Sound
{
    /// <summary>Frames a second of all sounds; most sound cards run at this rate.</summary>
    internal const int Rate = 48000;

    internal const int HeaderSize = 8, StateSize = 16, SliceSize = 8;

    /// <summary>Samples that one slice holds for one channel, and slices that a block holds for each.</summary>
    internal const int SliceLength = 20, BlockSlices = 256;
    internal const uint Magic = 0x716F6166; // "qoaf"

    /// <summary>Stands behind the takes of a sound for which music steps back.</summary>
    internal const byte SoloMark = 1;

    private Sound[] takes = [];
    private int lastTake;

    private Sound(string name, byte[] file, int start, int end, int frames, int channels) =>
        (Name, File, Start, End, Frames, Channels) = (name, file, start, end, frames, channels);

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public double Length => Frames / (double)Rate;

    /// <summary>Music steps back for it.</summary>
    public bool IsSolo { get; private set; }

    internal byte[] File { get; }
    internal int Start { get; }
    internal int Frames { get; }
    internal int Channels { get; }
    private int End { get; }

    /// <summary>Null when the file is damaged. Whoever unpacks it later need not check anything.</summary>
    internal static Sound? Read(string name, byte[] file)
    {
        var (takes, end) = (new List<Sound>(), 0);
        do
        {
            if (ReadTake(name, file, end) is not { } take)
                return null;
            takes.Add(take);
            end = take.End;
        }
        while (IsTake(file, end));
        (takes[0].takes, takes[0].IsSolo) = ([.. takes], file.ElementAtOrDefault(end) == SoloMark);
        return takes[0];
    }

    /// <summary>What to play now: another take than the last time, if there are some.</summary>
    internal Sound NextTake()
    {
        lastTake = (lastTake + Rnd.Range(1, takes.Length)) % takes.Length;
        return takes[lastTake];
    }

    private static bool IsTake(byte[] file, int at) => at + 2 * HeaderSize <= file.Length && BinaryPrimitives.ReadUInt32BigEndian(file.AsSpan(at)) == Magic;

    private static Sound? ReadTake(string name, byte[] file, int start)
    {
        if (!IsTake(file, start))
            return null;
        var frames = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(start + 4));
        var channels = file[start + HeaderSize];
        if (frames <= 0 || channels is not (1 or 2))
            return null;
        var at = start + HeaderSize;
        for (var left = frames; left > 0; left -= SliceLength * BlockSlices)
        {
            var length = Math.Min(left, SliceLength * BlockSlices);
            var size = HeaderSize + channels * (StateSize + SliceSize * SlicesFor(length));
            if (at + size > file.Length || BinaryPrimitives.ReadUInt64BigEndian(file.AsSpan(at)) != BlockHeader(channels, length, size))
                return null;
            at += size;
        }
        return new(name, file, start, at, frames, channels);
    }

    internal static int SlicesFor(int length) => (length + SliceLength - 1) / SliceLength;

    internal static ulong BlockHeader(int channels, int length, int size) =>
        (ulong)channels << 56 | (ulong)Rate << 32 | (ulong)length << 16 | (uint)size;
}
