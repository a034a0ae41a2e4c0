namespace Quorvex;

/// <summary>
/// The object store: all schemas and all records. The main thread owns it; the network thread only reads the schemas
/// while it decodes, so a load prepares their tables aside and puts them in place by one assignment.
/// </summary>
public sealed class CoreObjectProxyManager
{
    private Dictionary<CoreID, CoreObjectProxy>? records;
    private volatile CoreSchemaCollection? schemas;

    public CoreObjectProxyManager() { }

    /// <summary>A store with the catalogue's schemas and no records yet, as the data sheet's builder needs it.</summary>
    public CoreObjectProxyManager(SchemaFile catalogue) => Apply(DataSheet.From(catalogue, this));

    /// <summary>The client's store.</summary>
    public static CoreObjectProxyManager Instance { get; } = new();

    /// <summary>Told why a load failed.</summary>
    public Action<string> LogError { get; set; } = Log.Error;

    public CoreSchemaCollection? Schemas => schemas;

    /// <summary>A data sheet has been loaded and not unloaded.</summary>
    public bool loaded { get; private set; }

    /// <summary>Grows whenever a record changes or comes, so that a screen sees by one number whether it is out of date.</summary>
    public int Changes { get; internal set; }

    /// <summary>Changes with every load, so that whoever made something of the records knows when to make it anew.</summary>
    internal int Edition { get; private set; }

    /// <summary>A new record of the category's class, without identity and fields, and not in the store.</summary>
    public CoreObjectProxy createProxy(string category)
    {
        var record = AutoGen.RecordClasses.Create(category) ?? new();
        record.Store = this;
        return record;
    }

    public CoreSchema? getSchema(string category) => schemas?.GetValueOrDefault(category);

    public CoreValue getDefaultValue(string category, string fieldName) =>
        getSchema(category)?.getElement(fieldName)?.DefaultValue ?? CoreValue.Null;

    /// <summary>
    /// The record of an identity, or none. A negative number that nobody has used yet makes a dynamic record with the
    /// defaults of its category.
    /// </summary>
    public CoreObjectProxy? getCoreObject(CoreID id)
    {
        if (records is null) return null;
        if (records.TryGetValue(id, out var record)) return record;
        if (id.ID >= 0 || getSchema(id.Category) is not { } schema) return null;
        record = createProxy(schema.Category);
        record.ID = id;
        record.Adopt(schema.Default.dataSet.Copy());
        records.Add(id, record);
        return record;
    }

    public CoreObjectProxy? getCoreObject(string category, int id) => getCoreObject(new CoreID(category, id));
    public T? getCoreObject<T>(CoreID id) where T : CoreObjectProxy => getCoreObject(id) as T;
    public T? getCoreObject<T>(int id) where T : CoreObjectProxy, IRecord => getCoreObject(new CoreID(T.Category, id)) as T;

    public CoreObjectProxy? getDefaultCoreObject(string category) => getSchema(category)?.Default;
    public T? getDefaultCoreObject<T>() where T : CoreObjectProxy, IRecord => getDefaultCoreObject(T.Category) as T;

    /// <summary>The static records of a class in the order of the data sheet.</summary>
    public IEnumerable<T> getStaticCoreObjects<T>() where T : CoreObjectProxy, IRecord
    {
        if (getSchema(T.Category) is not { } schema) yield break;
        for (var i = 0; i < schema.StaticObjects.Count; i++)
            if (schema.StaticObjects[i] is T record)
                yield return record;
    }

    /// <summary>Adds a static record with the defaults of its category, for the data sheet that is being built.</summary>
    public CoreObjectProxy addStaticObject(CoreID id)
    {
        var schema = getSchema(id.Category) ?? throw new ArgumentException($"no schema for {id}", nameof(id));
        var record = createProxy(schema.Category);
        record.ID = id;
        record.dataSet = schema.Default.dataSet.Copy();
        records!.Add(id, record);
        schema.StaticObjects.Add(record);
        return record;
    }

    /// <summary>
    /// Loads a data sheet, the second one over the first: records, schemas and defaults stay the same objects with new
    /// values. A broken sheet is logged, gives false and changes nothing.
    /// </summary>
    public bool loadBinary(ReadOnlySpan<byte> bytes)
    {
        try
        {
            Apply(DataSheet.Read(bytes, this));
            return loaded = true;
        }
        catch (InvalidDataException error)
        {
            LogError(error.Message);
            return false;
        }
    }

    /// <summary>Writes all schemas and static records as a data sheet.</summary>
    public void writeBinary(ByteWriter writer) => DataSheet.Write(writer, schemas ?? []);

    /// <summary>Forgets everything; records that somebody still holds stay readable.</summary>
    public void unload()
    {
        records = null;
        schemas = null;
        loaded = false;
        Edition++;
    }

    /// <summary>Takes over the whole records of a sync message: known records get new fields, unknown ones join the store.</summary>
    public void sync(CoreObjectProxyCollection received)
    {
        if (records is null) throw new InvalidOperationException("records arrived before a data sheet was loaded");
        Changes++;
        foreach (var (id, record) in received)
        {
            if (records.TryAdd(id, record)) continue;
            var known = records[id];
            known.baseID = record.baseID;
            known.dataSet = record.dataSet;
        }
    }

    /// <summary>Takes a record out, as a server does with those that it keeps no longer.</summary>
    public void remove(CoreID id) => records?.Remove(id);

    private void Apply(DataSheet sheet)
    {
        var records = this.records ?? [];
        var schemas = new CoreSchemaCollection(this.schemas ?? []);
        records.EnsureCapacity(records.Count + sheet.Sections.Sum(section => section.Records.Count));
        foreach (var section in sheet.Sections)
        {
            if (schemas.TryGetValue(section.Category, out var schema))
            {
                schema.ElementsDesc = section.Elements;
                schema.Default.dataSet = section.Default.dataSet;
            }
            else
            {
                schemas.Add(section.Category, schema = new(section.Category, section.Elements, section.Default));
            }
            schema.StaticObjects = section.Records.ConvertAll(record => Settle(records, record));
        }
        this.records = records;
        this.schemas = schemas;
        Edition++;
        Changes++;
    }

    private static CoreObjectProxy Settle(Dictionary<CoreID, CoreObjectProxy> records, CoreObjectProxy read)
    {
        if (records.TryAdd(read.ID, read)) return read;
        var known = records[read.ID];
        known.Adopt(read.dataSet);
        return known;
    }
}
