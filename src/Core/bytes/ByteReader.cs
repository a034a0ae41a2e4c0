using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Text;

namespace Quorvex;

/// <summary>
/// Reads the little-endian form shared by the data sheet, sync messages, frames and game records.
/// Whatever is wrong with the bytes ends in an <see cref="InvalidDataException"/>.
/// </summary>
public ref struct ByteReader(ReadOnlySpan<byte> bytes) : IFields
{
    private readonly ReadOnlySpan<byte> bytes = bytes;

    public int Position { get; private set; }
    public readonly int Remaining => this.bytes.Length - Position;

    public bool Bool() => Byte() != 0;
    public byte Byte() => Bytes(1)[0];
    public short Int16() => BinaryPrimitives.ReadInt16LittleEndian(Bytes(2));
    public ushort UInt16() => BinaryPrimitives.ReadUInt16LittleEndian(Bytes(2));
    public int Int32() => BinaryPrimitives.ReadInt32LittleEndian(Bytes(4));
    public uint UInt32() => BinaryPrimitives.ReadUInt32LittleEndian(Bytes(4));
    public long Int64() => BinaryPrimitives.ReadInt64LittleEndian(Bytes(8));
    public ulong UInt64() => BinaryPrimitives.ReadUInt64LittleEndian(Bytes(8));
    public float Single() => BinaryPrimitives.ReadSingleLittleEndian(Bytes(4));
    public double Double() => BinaryPrimitives.ReadDoubleLittleEndian(Bytes(8));

    /// <summary>A text of up to 65,535 bytes. Where it equals the likely one, that very object is given.</summary>
    public string Str(string likely = "")
    {
        var text = Bytes(UInt16());
        return Ascii.Equals(text, likely) ? likely : Encoding.UTF8.GetString(text);
    }

    /// <summary>
    /// The number of items that follow, each of at least so many bytes. A number that the rest cannot hold is an
    /// error here, before anybody makes room for it.
    /// </summary>
    public int Count(int leastBytesEach)
    {
        var count = Int32();
        if (count < 0 || (long)count * leastBytesEach > Remaining)
            throw new InvalidDataException($"{count} items announced at byte {Position - 4}, {Remaining} bytes left");
        return count;
    }

    public void F<T>(scoped ref T value)
    {
        // Most fields are these, and the compiler leaves only one of the two ways.
        if (typeof(T) == typeof(int)) Unsafe.As<T, int>(ref value) = Int32();
        else value = Codec<T>.Wire.Read(ref this);
    }

    public void Lax<T>(scoped ref List<T> value)
    {
        var count = LaxCount(Codec<T>.Wire.LeastBytes);
        value = new(count);
        for (; count > 0; count--)
            value.Add(Codec<T>.Wire.Read(ref this));
    }

    public void Lax<K, V>(scoped ref Dictionary<K, V> value) where K : notnull
    {
        var count = LaxCount(Codec<K>.Wire.LeastBytes + Codec<V>.Wire.LeastBytes);
        value = new(count);
        for (; count > 0; count--)
            value[Codec<K>.Wire.Read(ref this)] = Codec<V>.Wire.Read(ref this);
    }

    /// <summary>Passes over these bytes if they come next.</summary>
    public bool TrySkip(ReadOnlySpan<byte> expected)
    {
        if (!this.bytes[Position..].StartsWith(expected)) return false;
        Position += expected.Length;
        return true;
    }

    public ReadOnlySpan<byte> Bytes(int count)
    {
        if ((uint)count > (uint)Remaining)
            throw new InvalidDataException($"the data ends at byte {this.bytes.Length}, {count} bytes wanted from byte {Position}");
        Position += count;
        return this.bytes.Slice(Position - count, count);
    }

    /// <summary>The number of items that follow, where a negative one stands for none.</summary>
    public int LaxCount(int leastBytesEach)
    {
        var start = Position;
        if (Int32() <= 0) return 0;
        Position = start;
        return Count(leastBytesEach);
    }
}
