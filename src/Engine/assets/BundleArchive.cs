using System.IO.Compression;
using System.IO.MemoryMappedFiles;
using SkiaSharp;

namespace Quorvex;

/// <summary>
/// The files in a zip archive, mapped into memory: opening reads the directory only, and any thread may read files.
/// </summary>
internal sealed class BundleArchive : IDisposable
{
    private const uint DirectoryEnd = 0x06054B50, DirectoryEntry = 0x02014B50;
    private const int DirectoryEndSize = 22, LocalHeaderSize = 30;

    private readonly MemoryMappedFile file;
    private readonly MemoryMappedViewAccessor view;
    private readonly Dictionary<string, Entry> entries = new(StringComparer.Ordinal);

    /// <exception cref="IOException">The file cannot be read.</exception>
    /// <exception cref="InvalidDataException">The file is no archive.</exception>
    public BundleArchive(string path)
    {
        var length = new FileInfo(path).Length;
        if (length < DirectoryEndSize)
            throw new InvalidDataException("the file is too short for an archive");
        // Others may put a new file in its place meanwhile.
        using (var stream = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete))
            file = MemoryMappedFile.CreateFromFile(stream, null, 0, MemoryMappedFileAccess.Read, HandleInheritability.None, leaveOpen: false);
        view = file.CreateViewAccessor(0, length, MemoryMappedFileAccess.Read);
        try
        {
            ReadDirectory(length);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public IReadOnlyCollection<string> Names => entries.Keys;

    /// <summary>Null when there is no such file.</summary>
    public Stream? Open(string name)
    {
        if (!entries.TryGetValue(name, out var entry))
            return null;
        var stored = new UnmanagedMemoryStream(view.SafeMemoryMappedViewHandle, StartOf(entry), entry.Packed);
        return entry.IsDeflated ? new DeflateStream(stored, CompressionMode.Decompress) : stored;
    }

    /// <summary>Null when there is no such file.</summary>
    public byte[]? Read(string name)
    {
        using var stream = Open(name);
        if (stream is null)
            return null;
        var bytes = new byte[entries[name].Size];
        stream.ReadExactly(bytes);
        return bytes;
    }

    /// <summary>A file where it is mapped, so that nothing is copied. It may be used for longer than the archive. Null when there is no such file.</summary>
    public unsafe SKData? Map(string name)
    {
        if (!entries.TryGetValue(name, out var entry))
            return null;
        if (entry.IsDeflated)
            return SKData.CreateCopy(Read(name));
        var map = view.SafeMemoryMappedViewHandle;
        byte* first = null;
        map.AcquirePointer(ref first);
        return SKData.Create((nint)(first + StartOf(entry)), entry.Size, (_, _) => map.ReleasePointer());
    }

    public void Dispose()
    {
        view.Dispose();
        file.Dispose();
    }

    private void ReadDirectory(long length)
    {
        // A comment of up to 65,535 bytes may follow the end record.
        var tail = Bytes(Math.Max(0, length - DirectoryEndSize - ushort.MaxValue), (int)Math.Min(length, DirectoryEndSize + ushort.MaxValue));
        var at = tail.AsSpan().LastIndexOf("PK\u0005\u0006"u8);
        if (at < 0)
            throw new InvalidDataException("the file is no archive");
        var end = new ByteReader(tail.AsSpan(at));
        if (end.UInt32() != DirectoryEnd)
            throw new InvalidDataException("the file is no archive");
        end.Bytes(6);
        var count = end.UInt16();
        var (size, start) = (end.UInt32(), end.UInt32());
        if (start + (long)size > length)
            throw new InvalidDataException("the archive's directory lies beyond its end");

        var directory = new ByteReader(Bytes(start, (int)size));
        for (; count > 0; count--)
            ReadEntry(ref directory, length);
    }

    private void ReadEntry(ref ByteReader directory, long length)
    {
        if (directory.UInt32() != DirectoryEntry)
            throw new InvalidDataException("the archive's directory is damaged");
        directory.Bytes(6);
        var method = directory.UInt16();
        directory.Bytes(8);
        var (packed, size) = (directory.UInt32(), directory.UInt32());
        var (name, extra, comment) = (directory.UInt16(), directory.UInt16(), directory.UInt16());
        directory.Bytes(8);
        var header = directory.UInt32();
        var text = System.Text.Encoding.UTF8.GetString(directory.Bytes(name));
        directory.Bytes(extra + comment);
        if (method is not (0 or 8) || header + (long)LocalHeaderSize + packed > length || size > int.MaxValue || (method == 0 && size != packed))
            throw new InvalidDataException($"the archive's entry {text} is damaged");
        entries[text] = new(header, packed, (int)size, method == 8);
    }

    /// <summary>The local header may have other extra fields than the directory.</summary>
    private long StartOf(in Entry entry)
    {
        var header = new ByteReader(Bytes(entry.Header, LocalHeaderSize));
        header.Bytes(26);
        return entry.Header + LocalHeaderSize + header.UInt16() + header.UInt16();
    }

    private byte[] Bytes(long start, int count)
    {
        var bytes = new byte[count];
        return view.ReadArray(start, bytes, 0, count) == count ? bytes : throw new InvalidDataException("the archive ends early");
    }

    private readonly record struct Entry(long Header, long Packed, int Size, bool IsDeflated);
}
