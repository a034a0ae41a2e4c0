namespace Quorvex;

/// <summary>One field of a category: how its payload reads, and its value in records that lack it.</summary>
public sealed class CoreSchemaElement
{
    private const int LongestText = 1000;

    internal CoreSchemaElement(string name, CoreValue.Type type, string refCategory, CoreValue defaultValue, FieldNames names)
    {
        (Name, Type, RefCategory, DefaultValue) = (name, type, refCategory, defaultValue);
        Slot = names.SlotOf(name);
        // In a damaged sheet they can be longer than what can be written.
        var isShort = name.Length <= LongestText && defaultValue.type switch
        {
            CoreValue.Type.String => defaultValue.ToString().Length <= LongestText,
            CoreValue.Type.CoreIDs => defaultValue.ToCoreIDs() is [],
            _ => true,
        };
        DefaultEntry = type == defaultValue.type && isShort ? WriteDefaultEntry() : null;
    }

    public string Name { get; }
    public CoreValue.Type Type { get; }

    /// <summary>The category of those identities in a list that name none.</summary>
    public string RefCategory { get; }
    public CoreValue DefaultValue { get; }

    /// <summary>The place of the value in records whose class knows the field, or -1.</summary>
    internal int Slot { get; }

    /// <summary>How a record's entry for this field begins when it holds the default.</summary>
    internal byte[]? DefaultEntry { get; }

    public CoreValue read(ref ByteReader reader) => Type switch
    {
        CoreValue.Type.CoreIDs => CoreValue.readCoreIDs(ref reader, RefCategory),
        _ => CoreValue.readWithType(ref reader, Type),
    };

    /// <summary>Writes a value in the type of the field, whatever its own: the reader knows no other.</summary>
    public void write(ByteWriter writer, CoreValue value)
    {
        switch (Type)
        {
            case CoreValue.Type.Int: writer.Int32(value.ToInt32()); break;
            case CoreValue.Type.UInt: writer.UInt32(value.ToUInt32()); break;
            case CoreValue.Type.Real: writer.Double(value.ToReal()); break;
            case CoreValue.Type.String: writer.Str(value.ToString()); break;
            case CoreValue.Type.Boolean: writer.Bool(value.ToBoolean()); break;
            case CoreValue.Type.CoreIDs: CoreValue.writeCoreIDs(writer, value.ToCoreIDs(), RefCategory); break;
        }
    }

    /// <summary>Reads an entry of the data sheet; of its fifteen words and flags only these four matter.</summary>
    public static CoreSchemaElement loadBinary(ref ByteReader reader, FieldNames names)
    {
        var name = reader.Str();
        var type = (CoreValue.Type)reader.Int32();
        reader.Int32(); // element type
        var refCategory = reader.Str();
        reader.Bytes(UnusedBytes);
        var defaultValue = CoreValue.read(ref reader);
        for (var notes = reader.Count(leastBytesEach: 6); notes > 0; notes--)
        {
            reader.Str();
            CoreValue.read(ref reader);
        }
        return new(name, type, refCategory, defaultValue, names);
    }

    public void writeBinary(ByteWriter writer)
    {
        writer.Str(Name);
        writer.Int32((int)Type);
        writer.Int32(0);
        writer.Str(RefCategory);
        writer.Append(UnusedBytes).Clear();
        CoreValue.write(writer, DefaultValue);
        writer.Int32(0);
    }

    private byte[] WriteDefaultEntry()
    {
        var writer = new ByteWriter(64);
        writer.Str(Name);
        write(writer, DefaultValue);
        return writer.Written.ToArray();
    }

    // Two words, seven flags, a word and the field's index.
    private const int UnusedBytes = 4 + 4 + 7 + 4 + 4;
}
