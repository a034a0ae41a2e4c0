namespace Quorvex;

/// <summary>A class of records, with the category that it stands for.</summary>
public interface IRecord
{
    static abstract string Category { get; }
}

/// <summary>A record: an identity and its field values. The generated classes add typed properties.</summary>
public class CoreObjectProxy
{
    public delegate void FieldChangedEvent(CoreObjectProxy sender);

    private FieldTable fields;

    public CoreObjectProxy() : this(FieldNames.None) { }
    protected CoreObjectProxy(FieldNames names) => fields = new(names);

    public event FieldChangedEvent? OnFieldChanged;

    /// <summary>Called before any field changes, for whoever keeps the record as it was.</summary>
    public Action<CoreObjectProxy>? Changing { get; set; }

    /// <summary>The empty identity until the record gets its own. Without one its missing fields have no defaults.</summary>
    public CoreID ID { get; set; } = CoreID.Empty;

    /// <summary>The record's number in its category.</summary>
    public int SerialNumber { get => ID.ID; set => ID = new(ID.Category, value); }

    /// <summary>Comes with whole records from the server; nothing here decides on it.</summary>
    public int baseID { get; set; }

    public bool isStatic => ID.ID >= 0;
    public bool isDynamic => ID.ID < 0;

    public FieldTable dataSet
    {
        get => fields;
        set
        {
            Changing?.Invoke(this);
            fields = value;
            TellChange();
        }
    }

    /// <summary>The store that gives the defaults of missing fields.</summary>
    internal CoreObjectProxyManager Store { get; set; } = CoreObjectProxyManager.Instance;

    /// <summary>The record's own value, else the default of its category, else <see cref="CoreValue.Null"/>.</summary>
    public CoreValue getAttribute(string name) =>
        fields.TryGetValue(name, out var value) ? value : Store.getDefaultValue(ID.Category, name);

    /// <summary>Sets a field, also one that the category does not know.</summary>
    public void setAttribute(string name, CoreValue value)
    {
        Changing?.Invoke(this);
        fields.Set(name, value);
        TellChange();
    }

    /// <summary>Sets several fields and tells of the change once.</summary>
    public void setAttributes(IEnumerable<KeyValuePair<string, CoreValue>> pairs)
    {
        Changing?.Invoke(this);
        foreach (var (name, value) in pairs)
            fields.Set(name, value);
        TellChange();
    }

    /// <summary>Reads a whole record of a sync message, or none where the entry says so.</summary>
    public static CoreObjectProxy? read(ref ByteReader reader, CoreObjectProxyManager? store = null)
    {
        if (reader.Bool()) return null;
        store ??= CoreObjectProxyManager.Instance;
        var id = CoreID.read(ref reader);
        var schema = store.getSchema(id.Category) ?? throw new InvalidDataException($"no schema for {id}");
        var record = store.createProxy(schema.Category);
        record.baseID = reader.Int32();
        record.ID = id;
        schema.ElementsDesc.Read(ref reader, reader.Count(leastBytesEach: 2), record.fields);
        return record;
    }

    public static void write(ByteWriter writer, CoreObjectProxy record)
    {
        var schema = record.Store.getSchema(record.ID.Category) ?? throw new InvalidDataException($"no schema for {record.ID}");
        writer.Bool(false);
        CoreID.write(writer, record.ID);
        writer.Int32(record.baseID);
        schema.ElementsDesc.Write(writer, record.fields);
    }

    public override int GetHashCode() => ID.GetHashCode();

    /// <summary>For logs and debuggers: every field but the secrets.</summary>
    public override string ToString() =>
        $"{ID} {{ {string.Join(", ", fields.Select(field => $"{field.Key} {SecretFields.Mask(field.Key, field.Value)}"))} }}";

    /// <summary>Takes over new fields without telling anybody, as a reload of the data sheet does.</summary>
    internal void Adopt(FieldTable fields) => this.fields = fields;

    protected CoreValue Get(int slot)
    {
        ref readonly var value = ref fields.At(slot);
        return value.IsPresent ? value : Store.getDefaultValue(ID.Category, fields.Names[slot]);
    }

    protected void Set(int slot, CoreValue value)
    {
        Changing?.Invoke(this);
        fields.Set(slot, value);
        TellChange();
    }

    private void TellChange()
    {
        Store.Changes++;
        OnFieldChanged?.Invoke(this);
    }
}

/// <summary>Records by identity, in the order in which they came.</summary>
public sealed class CoreObjectProxyCollection : OrderedDictionary<CoreID, CoreObjectProxy>;
