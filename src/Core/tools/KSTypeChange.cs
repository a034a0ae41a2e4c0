using System.Runtime.InteropServices;
using System.Text;
using System.Xml;
using System.Xml.Serialization;

namespace Quorvex;

/// <summary>Turns numbers, plain structures and objects into words, bytes and XML, and back.</summary>
public static class KSTypeChange
{
    private static readonly UTF8Encoding Utf8 = new(encoderShouldEmitUTF8Identifier: false);

    /// <summary>The low half, then the high half.</summary>
    public static int[] LongToInt(long value) => [(int)value, (int)(value >> 32)];

    public static long IntToLong(int[] halves) => halves.Length < 2 ? 0 : (long)halves[1] << 32 | (uint)halves[0];

    /// <summary>The low four bits for kind 1, else the high four.</summary>
    public static byte Bit4ToByte(byte value, byte kind) => (byte)(kind == 1 ? value & 0xF : value >> 4);

    public static byte[] StructToBytes(object structure)
    {
        var bytes = new byte[Marshal.SizeOf(structure)];
        CopyStructToBytes(structure, bytes);
        return bytes;
    }

    /// <summary>Copies a structure in the platform's layout; false when there is none or it does not fit.</summary>
    public static bool CopyStructToBytes(object? structure, byte[] bytes, int start = 0)
    {
        if (structure is null || start < 0 || bytes.Length - start < Marshal.SizeOf(structure)) return false;
        var pinned = GCHandle.Alloc(bytes, GCHandleType.Pinned);
        try { Marshal.StructureToPtr(structure, pinned.AddrOfPinnedObject() + start, fDeleteOld: false); }
        finally { pinned.Free(); }
        return true;
    }

    public static void StructToBytes<T>(T value, byte[] bytes, int start = 0) where T : unmanaged =>
        MemoryMarshal.Write(bytes.AsSpan(start), value);

    public static T BytesToStruct<T>(byte[] bytes, int start = 0) where T : unmanaged =>
        MemoryMarshal.Read<T>(bytes.AsSpan(start));

    public static string UTF8ByteArrayToString(byte[] bytes) => Utf8.GetString(bytes);
    public static byte[] StringToUTF8ByteArray(string text) => Utf8.GetBytes(text);

    public static string DataToXml<T>(T data, params Type[] extraTypes)
    {
        using var buffer = new MemoryStream();
        using (var writer = XmlWriter.Create(buffer, new() { Encoding = Utf8, Indent = true }))
            new XmlSerializer(typeof(T), extraTypes).Serialize(writer, data);
        return Utf8.GetString(buffer.GetBuffer(), 0, (int)buffer.Length);
    }

    /// <summary>Reads what <see cref="DataToXml"/> wrote. A text that defines entities is refused: it could name files.</summary>
    public static T? XmlToData<T>(string text, params Type[] extraTypes)
    {
        using var reader = XmlReader.Create(new StringReader(text));
        return (T?)new XmlSerializer(typeof(T), extraTypes).Deserialize(reader);
    }
}
