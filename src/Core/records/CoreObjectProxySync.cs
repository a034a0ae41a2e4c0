namespace Quorvex;

/// <summary>New values for some fields of one record. They carry their own types and are not checked against the schema.</summary>
public readonly struct CoreObjectProxySync(CoreID id, List<KeyValuePair<string, CoreValue>> fields)
{
    public CoreID ID { get; } = id;
    public List<KeyValuePair<string, CoreValue>> Fields { get; } = fields;

    public static CoreObjectProxySync read(ref ByteReader reader)
    {
        var id = CoreID.read(ref reader);
        var count = reader.Count(leastBytesEach: 6);
        var fields = new List<KeyValuePair<string, CoreValue>>(count);
        for (; count > 0; count--)
            fields.Add(new(reader.Str(), CoreValue.read(ref reader)));
        return new(id, fields);
    }

    public static void write(ByteWriter writer, CoreObjectProxySync change)
    {
        CoreID.write(writer, change.ID);
        writer.Int32(change.Fields.Count);
        foreach (var (name, value) in change.Fields)
        {
            writer.Str(name);
            CoreValue.write(writer, value);
        }
    }

    /// <summary>The first value given for a field, or <see cref="CoreValue.Null"/>.</summary>
    public CoreValue getAttribute(string name)
    {
        foreach (var field in Fields)
            if (field.Key == name)
                return field.Value;
        return CoreValue.Null;
    }

    /// <summary>Gives the changed record; none when the store does not know it, which is no fault.</summary>
    public CoreObjectProxy? sync(CoreObjectProxyManager store)
    {
        var record = store.getCoreObject(ID);
        record?.setAttributes(Fields);
        return record;
    }
}
