using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Text;

namespace Quorvex;

/// <summary>Writes what <see cref="ByteReader"/> reads, into a buffer that grows and can be used again.</summary>
public sealed class ByteWriter(int capacity = 256) : IFields
{
    private byte[] buffer = new byte[capacity];

    public int Length { get; private set; }
    public Span<byte> Written => buffer.AsSpan(0, Length);

    public void Bool(bool value) => Byte(value ? (byte)1 : (byte)0);
    public void Byte(byte value) => Append(1)[0] = value;
    public void Int16(short value) => BinaryPrimitives.WriteInt16LittleEndian(Append(2), value);
    public void UInt16(ushort value) => BinaryPrimitives.WriteUInt16LittleEndian(Append(2), value);
    public void Int32(int value) => BinaryPrimitives.WriteInt32LittleEndian(Append(4), value);
    public void UInt32(uint value) => BinaryPrimitives.WriteUInt32LittleEndian(Append(4), value);
    public void Int64(long value) => BinaryPrimitives.WriteInt64LittleEndian(Append(8), value);
    public void UInt64(ulong value) => BinaryPrimitives.WriteUInt64LittleEndian(Append(8), value);
    public void Single(float value) => BinaryPrimitives.WriteSingleLittleEndian(Append(4), value);
    public void Double(double value) => BinaryPrimitives.WriteDoubleLittleEndian(Append(8), value);
    public void Bytes(ReadOnlySpan<byte> bytes) => bytes.CopyTo(Append(bytes.Length));

    /// <summary>A text too long for its 16-bit count fails before a byte is written.</summary>
    public void Str(string text)
    {
        var size = Encoding.UTF8.GetByteCount(text);
        if (size > ushort.MaxValue)
            throw new ArgumentException($"a text of {size} bytes does not fit; the limit is {ushort.MaxValue}", nameof(text));
        UInt16((ushort)size);
        Encoding.UTF8.GetBytes(text, Append(size));
    }

    public void F<T>(scoped ref T value)
    {
        if (typeof(T) == typeof(int)) Int32(Unsafe.As<T, int>(ref value));
        else Codec<T>.Wire.Write(this, value);
    }
    public void Lax<T>(scoped ref List<T> value) => F(ref value);
    public void Lax<K, V>(scoped ref Dictionary<K, V> value) where K : notnull => F(ref value);

    /// <summary>Room for bytes that the caller fills, all of them, before the next write.</summary>
    public Span<byte> Append(int count)
    {
        var start = Length;
        var end = checked(start + count);
        if (end > buffer.Length)
            Array.Resize(ref buffer, Math.Max(end, (int)Math.Min(Array.MaxLength, buffer.Length * 2L)));
        Length = end;
        return buffer.AsSpan(start, count);
    }

    /// <summary>Takes back everything after the given length, so that a failed message leaves nothing behind.</summary>
    public void Truncate(int length)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)length, (uint)Length, nameof(length));
        Length = length;
    }
}
