namespace Quorvex;

/// <summary>The fields of a category in their order. A finished table never changes: a reload puts another in its place.</summary>
public sealed class CoreSchemaElements : OrderedDictionary<string, CoreSchemaElement>
{
    /// <summary>Adds so many pairs of a name and an untagged payload to a record's fields.</summary>
    internal void Read(ref ByteReader reader, int count, FieldTable fields, bool singleReals = false)
    {
        for (var next = 0; count > 0; count--, next++)
        {
            // Fields mostly come in their order: then the name costs a comparison, and no text is made.
            var likely = next < Count ? GetAt(next).Value : null;
            var name = reader.Str(likely?.Name ?? "");
            if (likely is null || !ReferenceEquals(name, likely.Name))
            {
                next = IndexOf(name);
                if (next < 0) throw new InvalidDataException($"missing fileld:{name}");
                likely = GetAt(next).Value;
            }
            var value = singleReals && likely.Type == CoreValue.Type.Real
                ? CoreValue.FromSingle(reader.Single())
                : likely.read(ref reader);
            if (!fields.TryAdd(likely, value)) throw new InvalidDataException($"field {name} given twice");
        }
    }

    /// <summary>Writes the count and the pairs that <see cref="Read"/> reads.</summary>
    internal void Write(ByteWriter writer, FieldTable fields, bool singleReals = false)
    {
        writer.Int32(fields.Count());
        foreach (var (name, value) in fields)
        {
            if (!TryGetValue(name, out var element)) throw new InvalidDataException($"missing fileld:{name}");
            writer.Str(name);
            if (singleReals && element.Type == CoreValue.Type.Real) writer.Single((float)value.ToReal());
            else element.write(writer, value);
        }
    }
}
