/*
 * Turns the binary sheet into sections and back, and can also build sections from a parsed
 * catalogue. For each section Read makes a sample proxy, merges the described fields with those of
 * the known schema, fills the sample with defaults and then reads the records against the merged
 * fields. Write takes its data from the live schemas and must keep the byte order that ReadSection
 * expects. Broken rules in the content throw InvalidDataException, so a caller gets a whole sheet
 * or none.
 */
namespace Quorvex;

/// <summary>
/// The file with all schemas and static records. Reading makes new objects only; the store applies them once the
/// whole sheet has proved sound.
/// </summary>
internal sealed class DataSheet
{
    /// <summary>
    /// Default is a record with number 0 that holds a value for each element; Records keeps the
    /// order of the sheet.
    /// </summary>
    public sealed record Section(string Category, CoreSchemaElements Elements, CoreObjectProxy Default, List<CoreObjectProxy> Records);

    public List<Section> Sections { get; } = [];

    /// <summary>Reads a sheet. Fields that a category of the store has already stay, or take their new type and default.</summary>
    public static DataSheet Read(ReadOnlySpan<byte> bytes, CoreObjectProxyManager store)
    {
        var reader = new ByteReader(bytes);
        var sheet = new DataSheet();
        var categories = new HashSet<string>();
        for (var left = reader.Count(leastBytesEach: 26); left > 0; left--)
        {
            var section = ReadSection(ref reader, store);
            // A second section would have been merged with the store's schema, not with the first
            // section, so a repeat is refused.
            if (!categories.Add(section.Category)) throw new InvalidDataException($"category {section.Category} given twice");
            sheet.Sections.Add(section);
        }
        return sheet;
    }

    /// <summary>A sheet with the schemas of the catalogue and no records.</summary>
    public static DataSheet From(SchemaFile catalogue, CoreObjectProxyManager store)
    {
        var sheet = new DataSheet();
        foreach (var record in catalogue.Records)
        {
            // One proxy does two jobs: its field names give the elements their slots, and
            // MakeDefault then turns it into the default record.
            var sample = store.createProxy(record.Name);
            var elements = new CoreSchemaElements(record.Fields.Select(field => Element(field, sample.dataSet.Names)));
            sheet.Sections.Add(new(record.Name, elements, MakeDefault(sample, record.Name, elements), []));
        }
        return sheet;
    }

    public static void Write(ByteWriter writer, CoreSchemaCollection schemas)
    {
        writer.Int32(schemas.Count);
        foreach (var schema in schemas.Values)
        {
            writer.Str(schema.Category);
            // These 16 bytes match what ReadSection skips: 8 bytes, a count of names and 4 more.
            // Zero in the count means that no names follow.
            writer.Append(16).Clear(); // store type, a word, no names, a word
            writer.Int32(schema.ElementsDesc.Count);
            foreach (var element in schema.ElementsDesc.InOrder)
                element.writeBinary(writer);
            writer.Int32(schema.StaticObjects.Count);
            foreach (var record in schema.StaticObjects)
                WriteRecord(writer, schema, record);
        }
    }

    private static Section ReadSection(ref ByteReader reader, CoreObjectProxyManager store)
    {
        var category = reader.Str();
        reader.Bytes(8); // store type, a word
        // The names are read only to move past them; the fields come from the elements below.
        for (var names = reader.Count(leastBytesEach: 2); names > 0; names--)
            reader.Str();
        reader.Bytes(4);

        var sample = store.createProxy(category);
        // Must come before the defaults and the records, since both depend on the merged list.
        var elements = ReadElements(ref reader, sample.dataSet.Names, store.getSchema(category));
        var defaults = MakeDefault(sample, category, elements);

        var count = reader.Count(leastBytesEach: 10 + category.Length);
        var records = new List<CoreObjectProxy>(count);
        // Serial numbers are enough to find duplicates, because ReadRecord has already made sure
        // that the category is the same.
        var numbers = new HashSet<int>(count);
        for (; count > 0; count--)
        {
            var record = ReadRecord(ref reader, category, elements, store);
            if (!numbers.Add(record.SerialNumber)) throw new InvalidDataException($"{record.ID} given twice");
            records.Add(record);
        }
        return new(category, elements, defaults, records);
    }

    /// <summary>
    /// Known fields come first and keep their places; a described field replaces its namesake
    /// there, and new ones go to the end. With A and B known, and B and C described, the result is
    /// A, the new B, C.
    /// </summary>
    private static CoreSchemaElements ReadElements(ref ByteReader reader, FieldNames names, CoreSchema? known)
    {
        var elements = new OrderedDictionary<string, CoreSchemaElement>();
        foreach (var element in known is null ? [] : known.ElementsDesc.InOrder)
            elements.Add(element.Name, element);
        // Kept apart from elements, where a name may already stand because the store knows it.
        // Only a repeat within the sheet is an error.
        var read = new HashSet<string>();
        for (var count = reader.Count(leastBytesEach: 43); count > 0; count--)
        {
            var element = CoreSchemaElement.loadBinary(ref reader, names);
            if (!read.Add(element.Name)) throw new InvalidDataException($"field {element.Name} described twice");
            elements[element.Name] = element;
        }
        return new(elements.Values);
    }

    private static CoreObjectProxy ReadRecord(
        ref ByteReader reader, string category, CoreSchemaElements elements, CoreObjectProxyManager store)
    {
        var id = CoreID.read(ref reader, category);
        if (id.Category != category) throw new InvalidDataException($"{id} stands among the records of {category}");
        var count = reader.Int32();
        // The count is held against the merged list, not against the fields this sheet describes:
        // with A and B known and C added, a record must state 3.
        if (count != elements.Count) throw new InvalidDataException($"{id} has {count} fields instead of {elements.Count}");
        var record = store.createProxy(category);
        record.ID = id;
        elements.Read(ref reader, count, record.dataSet);
        return record;
    }

    /// <summary>
    /// Writes identity, count, then name and value pairs, in the order ReadRecord takes them. The
    /// identity keeps its category here, which ReadRecord compares with that of the section.
    /// </summary>
    private static void WriteRecord(ByteWriter writer, CoreSchema schema, CoreObjectProxy record)
    {
        CoreID.write(writer, record.ID);
        writer.Int32(schema.ElementsDesc.Count);
        foreach (var element in schema.ElementsDesc.InOrder)
        {
            writer.Str(element.Name);
            element.write(writer, record.getAttribute(element.Name));
        }
    }

    private static CoreObjectProxy MakeDefault(CoreObjectProxy record, string category, CoreSchemaElements elements)
    {
        record.ID = new(category, 0);
        // TryAdd leaves a field alone that the new proxy already has, so such a value wins over
        // the element's default.
        foreach (var element in elements.InOrder)
            record.dataSet.TryAdd(element, element.DefaultValue);
        return record;
    }

    /// <summary>
    /// The unboxing casts rely on the types that SchemaFile gives its defaults. An enumeration's
    /// default is a boxed int, so it must be unboxed as int before it becomes uint; a direct cast
    /// to uint would throw. Lists ignore the parsed default and start empty.
    /// </summary>
    private static CoreSchemaElement Element(SchemaField field, FieldNames names) => field.Type switch
    {
        SchemaType.Int => new(field.Name, CoreValue.Type.Int, "", (int)field.Default, names),
        SchemaType.Real => new(field.Name, CoreValue.Type.Real, "", (double)field.Default, names),
        SchemaType.Text => new(field.Name, CoreValue.Type.String, "", (string)field.Default, names),
        SchemaType.Flag => new(field.Name, CoreValue.Type.Boolean, "", (bool)field.Default, names),
        SchemaType.Enum => new(field.Name, CoreValue.Type.UInt, "", (uint)(int)field.Default, names),
        _ => new(field.Name, CoreValue.Type.CoreIDs, field.Reference, Array.Empty<CoreID>(), names),
    };
}
