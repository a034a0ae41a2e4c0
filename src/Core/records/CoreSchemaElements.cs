using System.Runtime.CompilerServices;

namespace Quorvex;

/// <summary>The fields of a category in their order. The table never changes: a reload puts another in its place.</summary>
public sealed class CoreSchemaElements
{
    private readonly CoreSchemaElement[] inOrder;
    private readonly Dictionary<string, int> places;

    internal CoreSchemaElements(IEnumerable<CoreSchemaElement> elements)
    {
        inOrder = [.. elements];
        places = new(inOrder.Length);
        foreach (var element in inOrder)
            places.Add(element.Name, places.Count);
    }

    public int Count => inOrder.Length;
    public ReadOnlySpan<CoreSchemaElement> InOrder => inOrder;

    public CoreSchemaElement? Find(string name) => places.TryGetValue(name, out var place) ? inOrder[place] : null;

    /// <summary>Adds so many pairs of a name and an untagged payload to a record's fields.</summary>
    // The first sheet is read before the runtime would get round to optimising this.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    internal void Read(ref ByteReader reader, int count, FieldTable fields, bool singleReals = false)
    {
        for (var place = 0; count > 0; count--, place++)
        {
            // Most fields come in their order and with their default: that takes one comparison.
            var element = place < inOrder.Length ? inOrder[place] : null;
            CoreValue value;
            if (element?.DefaultEntry is { } entry && !singleReals && reader.TrySkip(entry))
            {
                value = element.DefaultValue;
            }
            else
            {
                var name = reader.Str(element?.Name ?? "");
                if (!places.TryGetValue(name, out place)) throw new InvalidDataException($"missing fileld:{name}");
                element = inOrder[place];
                value = singleReals && element.Type == CoreValue.Type.Real
                    ? CoreValue.FromSingle(reader.Single())
                    : element.read(ref reader);
            }
            if (!fields.TryAdd(element, value)) throw new InvalidDataException($"field {element.Name} given twice");
        }
    }

    /// <summary>Writes the count and the pairs that <see cref="Read"/> reads.</summary>
    internal void Write(ByteWriter writer, FieldTable fields, bool singleReals = false)
    {
        writer.Int32(fields.Count());
        foreach (var (name, value) in fields)
        {
            var element = Find(name) ?? throw new InvalidDataException($"missing fileld:{name}");
            writer.Str(name);
            if (singleReals && element.Type == CoreValue.Type.Real) writer.Single((float)value.ToReal());
            else element.write(writer, value);
        }
    }
}
