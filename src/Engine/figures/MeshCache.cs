using System.Collections.Concurrent;
using System.Runtime.InteropServices;

namespace Quorvex;

/// <summary>
/// Keeps built meshes in one file, since building them takes seconds, and reads them when they are asked for: most stages are
/// not seen for a while. An entry whose sources have changed is built anew.
/// A missing or damaged file only costs time.
/// </summary>
public sealed class MeshCache
{
    /// <summary>Change it whenever the same sources give other meshes.</summary>
    private const string Format = "meshes 2";

    /// <summary>It lies at that place of the file, unless it was just built.</summary>
    private readonly record struct Entry(string Fingerprint, long Place, MeshData[]? Built = null);

    private readonly ConcurrentDictionary<string, Entry> entries = [];
    private readonly ConcurrentDictionary<string, Entry> used = [];
    private string? file;
    private bool isChanged;

    /// <summary>Without a file everything is built.</summary>
    public static MeshCache Open(string? file)
    {
        var cache = new MeshCache { file = file };
        if (!File.Exists(file))
            return cache;
        try
        {
            using var reader = new BinaryReader(File.OpenRead(file));
            if (reader.ReadString() != Format)
                return cache;
            for (var count = reader.ReadInt32(); count > 0; count--)
            {
                var (name, length, place) = (reader.ReadString(), reader.ReadInt32(), reader.BaseStream.Position);
                if (length < 0 || place + length > reader.BaseStream.Length)
                    throw new InvalidDataException("The file ends too early.");
                cache.entries[name] = new(reader.ReadString(), place);
                reader.BaseStream.Position = place + length;
            }
        }
        catch (Exception damage) when (damage is IOException or InvalidDataException or OverflowException
            or UnauthorizedAccessException)
        {
            cache.entries.Clear();
        }
        return cache;
    }

    internal MeshData[] Get(string name, string fingerprint, Func<MeshData[]> build)
    {
        if (entries.TryGetValue(name, out var entry) && entry.Fingerprint == fingerprint && Read(entry) is { } kept)
        {
            used[name] = entry;
            return kept;
        }
        var built = build();
        used[name] = new(fingerprint, 0, built);
        isChanged = true;
        return built;
    }

    /// <summary>Writes what was asked for, if it differs from the file. Equal sources give equal bytes.</summary>
    public void Save(string file)
    {
        if (!isChanged && used.Count == entries.Count)
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        var aside = file + ".new";
        using (BinaryWriter writer = new(File.Create(aside)))
        {
            writer.Write(Format);
            writer.Write(used.Count);
            foreach (var (name, entry) in used.OrderBy(pair => pair.Key, StringComparer.Ordinal))
            {
                writer.Write(name);
                using var content = new MemoryStream();
                using var part = new BinaryWriter(content);
                part.Write(entry.Fingerprint);
                WriteMeshes(part, entry.Built ?? Read(entry) ?? throw new IOException($"{this.file} has changed meanwhile."));
                writer.Write((int)content.Length);
                writer.Write(content.GetBuffer().AsSpan(0, (int)content.Length));
            }
        }
        File.Move(aside, file, overwrite: true);
    }

    /// <summary>Null when the file has been damaged or replaced since it was opened.</summary>
    private MeshData[]? Read(Entry entry)
    {
        try
        {
            using var reader = new BinaryReader(File.OpenRead(file!));
            reader.BaseStream.Position = entry.Place;
            return reader.ReadString() == entry.Fingerprint ? ReadMeshes(reader) : null;
        }
        catch (Exception damage) when (damage is IOException or InvalidDataException or FormatException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private static MeshData[] ReadMeshes(BinaryReader reader)
    {
        var meshes = new MeshData[reader.ReadByte()];
        for (var i = 0; i < meshes.Length; i++)
            meshes[i] = new(ReadArray<PackedVertex>(reader), ReadArray<ushort>(reader));
        return meshes;
    }

    private static void WriteMeshes(BinaryWriter writer, MeshData[] meshes)
    {
        writer.Write((byte)meshes.Length);
        foreach (var mesh in meshes)
        {
            WriteArray<PackedVertex>(writer, mesh.Vertices);
            WriteArray<ushort>(writer, mesh.Indices);
        }
    }

    private static T[] ReadArray<T>(BinaryReader reader) where T : unmanaged
    {
        var count = reader.ReadInt32();
        if (count is < 0 or > 1 << 20)
            throw new InvalidDataException("A mesh of impossible size.");
        var array = new T[count];
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(array.AsSpan()));
        return array;
    }

    private static void WriteArray<T>(BinaryWriter writer, T[] array) where T : unmanaged
    {
        writer.Write(array.Length);
        writer.Write(MemoryMarshal.AsBytes(array.AsSpan()));
    }
}
