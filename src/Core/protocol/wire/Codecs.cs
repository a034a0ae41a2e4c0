using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Quorvex;

/// <summary>Finds the wire form of a type: once for each type, by reflection.</summary>
internal static class Codecs
{
    public delegate T Reading<T>(ref ByteReader reader);

    private static readonly Dictionary<Type, Func<Codec>> Plain = new()
    {
        [typeof(byte)] = () => new Simple<byte>(static (ref r) => r.Byte(), static (w, value) => w.Byte(value)),
        [typeof(short)] = () => new Simple<short>(static (ref r) => r.Int16(), static (w, value) => w.Int16(value)),
        [typeof(ushort)] = () => new Simple<ushort>(static (ref r) => r.UInt16(), static (w, value) => w.UInt16(value)),
        [typeof(int)] = () => new Simple<int>(static (ref r) => r.Int32(), static (w, value) => w.Int32(value)),
        [typeof(uint)] = () => new Simple<uint>(static (ref r) => r.UInt32(), static (w, value) => w.UInt32(value)),
        [typeof(long)] = () => new Simple<long>(static (ref r) => r.Int64(), static (w, value) => w.Int64(value)),
        [typeof(ulong)] = () => new Simple<ulong>(static (ref r) => r.UInt64(), static (w, value) => w.UInt64(value)),
        [typeof(float)] = () => new Simple<float>(static (ref r) => r.Single(), static (w, value) => w.Single(value)),
        [typeof(double)] = () => new Simple<double>(static (ref r) => r.Double(), static (w, value) => w.Double(value)),
        [typeof(bool)] = () => new Simple<bool>(static (ref r) => r.Bool(), static (w, value) => w.Bool(value)),
        [typeof(string)] = () => new Simple<string>(static (ref r) => r.Str(), static (w, value) => w.Str(value), ""),
        [typeof(DateTime)] = () => new Simple<DateTime>(
            static (ref r) => ReadDate(r.Str()), static (w, value) => w.Str(value.ToString(RecordTexts.DateForm, CultureInfo.InvariantCulture))),
        [typeof(CoreID)] = () => new Simple<CoreID>(static (ref r) => CoreID.read(ref r), CoreID.write),
    };

    public static Codec Make(Type type)
    {
        if (Plain.TryGetValue(type, out var plain)) return plain();
        if (type.IsEnum) return Close(typeof(Enumeration<>), type);
        if (type.IsArray) return Close(IsCopied(type.GetElementType()!) ? typeof(NumberRow<>) : typeof(Row<>), type.GetElementType()!);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return Close(IsCopied(type.GetGenericArguments()[0]) ? typeof(NumberList<>) : typeof(Listing<>), type.GetGenericArguments());
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>))
            return Close(typeof(Map<,>), type.GetGenericArguments());
        if (type.IsAssignableTo(typeof(IWireRecord))) return Close(typeof(Record<>), type);
        if (type.GetInterfaces().Contains(typeof(IPacked<>).MakeGenericType(type))) return Close(typeof(Packed<>), type);
        if (type.IsAssignableTo(typeof(CoreObjectProxy))) return Close(typeof(View<>), type);
        throw new InvalidOperationException($"{type} has no wire form");
    }

    /// <summary>Numbers lie in memory as they go over the wire, unless the machine turns them round.</summary>
    private static bool IsCopied(Type type) => BitConverter.IsLittleEndian && type.IsPrimitive && type != typeof(bool) && type != typeof(char);

    private static DateTime ReadDate(string text) =>
        DateTime.TryParseExact(text, RecordTexts.DateForm, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
            ? date : throw new InvalidDataException($"\"{text}\" is no date");

    private static Codec Close(Type form, params Type[] types) => (Codec)Activator.CreateInstance(form.MakeGenericType(types))!;

    private sealed class Simple<T>(Reading<T> read, Action<ByteWriter, T> write, T blank = default!) : Codec<T>
    {
        protected override T Blank => blank;
        public override T Read(ref ByteReader reader) => read(ref reader);
        public override void Write(ByteWriter writer, T value) => write(writer, value);
    }

    private sealed class Enumeration<T> : Codec<T> where T : struct, Enum
    {
        protected override T Blank => default;
        public override T Read(ref ByteReader reader) => Unsafe.BitCast<int, T>(reader.Int32());
        public override void Write(ByteWriter writer, T value) => writer.Int32(Unsafe.BitCast<T, int>(value));
    }

    private sealed class Record<T> : Codec<T> where T : IWireRecord, new()
    {
        protected override T Blank => new();

        public override T Read(ref ByteReader reader)
        {
            var record = new T();
            record.Fields(ref reader);
            return record;
        }

        public override void Write(ByteWriter writer, T value) => value.Fields(ref writer);
    }

    private sealed class Packed<T> : Codec<T> where T : IPacked<T>
    {
        protected override T Blank => Activator.CreateInstance<T>();
        public override T Read(ref ByteReader reader) => T.Unpack(ref reader);
        public override void Write(ByteWriter writer, T value) => T.Pack(writer, value);
    }

    private sealed class View<T> : Codec<T> where T : CoreObjectProxy, IRecord, new()
    {
        protected override T Blank => new();

        public override T Read(ref ByteReader reader) =>
            ViewRecord.Read<T>(ref reader) ?? throw new InvalidDataException($"no schema for {T.Category}");

        public override void Write(ByteWriter writer, T value) => ViewRecord.Write(writer, value);
    }

    private sealed class Row<T> : Codec<T[]>
    {
        protected override T[] Blank => [];

        public override T[] Read(ref ByteReader reader)
        {
            var count = reader.Count(Codec<T>.Wire.LeastBytes);
            if (count == 0) return [];
            var row = new T[count];
            for (var i = 0; i < count; i++)
                row[i] = Codec<T>.Wire.Read(ref reader);
            return row;
        }

        public override void Write(ByteWriter writer, T[] value)
        {
            writer.Int32(value.Length);
            foreach (var item in value)
                Codec<T>.Wire.Write(writer, item);
        }
    }

    private sealed class NumberRow<T> : Codec<T[]> where T : unmanaged
    {
        protected override T[] Blank => [];

        public override T[] Read(ref ByteReader reader)
        {
            var count = reader.Count(Unsafe.SizeOf<T>());
            return MemoryMarshal.Cast<byte, T>(reader.Bytes(count * Unsafe.SizeOf<T>())).ToArray();
        }

        public override void Write(ByteWriter writer, T[] value)
        {
            writer.Int32(value.Length);
            writer.Bytes(MemoryMarshal.AsBytes<T>(value));
        }
    }

    private sealed class NumberList<T> : Codec<List<T>> where T : unmanaged
    {
        protected override List<T> Blank => [];

        public override List<T> Read(ref ByteReader reader)
        {
            var count = reader.Count(Unsafe.SizeOf<T>());
            var list = new List<T>(count);
            CollectionsMarshal.SetCount(list, count);
            reader.Bytes(count * Unsafe.SizeOf<T>()).CopyTo(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(list)));
            return list;
        }

        public override void Write(ByteWriter writer, List<T> value)
        {
            writer.Int32(value.Count);
            writer.Bytes(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(value)));
        }
    }

    private sealed class Listing<T> : Codec<List<T>>
    {
        protected override List<T> Blank => [];

        public override List<T> Read(ref ByteReader reader)
        {
            var count = reader.Count(Codec<T>.Wire.LeastBytes);
            var list = new List<T>(count);
            for (; count > 0; count--)
                list.Add(Codec<T>.Wire.Read(ref reader));
            return list;
        }

        public override void Write(ByteWriter writer, List<T> value)
        {
            writer.Int32(value.Count);
            foreach (var item in value)
                Codec<T>.Wire.Write(writer, item);
        }
    }

    private sealed class Map<K, V> : Codec<Dictionary<K, V>> where K : notnull
    {
        protected override Dictionary<K, V> Blank => [];

        public override Dictionary<K, V> Read(ref ByteReader reader)
        {
            var count = reader.Count(Codec<K>.Wire.LeastBytes + Codec<V>.Wire.LeastBytes);
            var map = new Dictionary<K, V>(count);
            for (; count > 0; count--)
                if (!map.TryAdd(Codec<K>.Wire.Read(ref reader), Codec<V>.Wire.Read(ref reader)))
                    throw new InvalidDataException("a map holds a key twice");
            return map;
        }

        public override void Write(ByteWriter writer, Dictionary<K, V> value)
        {
            writer.Int32(value.Count);
            foreach (var (key, item) in value)
            {
                Codec<K>.Wire.Write(writer, key);
                Codec<V>.Wire.Write(writer, item);
            }
        }
    }
}
