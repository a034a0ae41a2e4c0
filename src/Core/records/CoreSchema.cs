namespace Quorvex;

/// <summary>A category: its fields, its default record and its static records. The object outlives every reload.</summary>
public sealed class CoreSchema
{
    internal CoreSchema(string category, CoreSchemaElements elements, CoreObjectProxy defaultRecord) =>
        (Category, ElementsDesc, Default) = (category, elements, defaultRecord);

    public string Category { get; }

    /// <summary>The network thread reads this table too: it is only ever replaced as a whole.</summary>
    public CoreSchemaElements ElementsDesc { get; internal set; }

    /// <summary>Has every field with its default value.</summary>
    public CoreObjectProxy Default { get; }

    /// <summary>In the order of the data sheet.</summary>
    public List<CoreObjectProxy> StaticObjects { get; internal set; } = [];

    public CoreSchemaElement? getElement(string name) => ElementsDesc.Find(name);

    /// <summary>Changes what a field holds where nothing else is given, in the default record too.</summary>
    public void SetDefault(string field, CoreValue value)
    {
        Default.setAttribute(field, value);
        ElementsDesc = new(ElementsDesc.InOrder.ToArray().Select(element => element.Name != field ? element
            : new(element.Name, element.Type, element.RefCategory, value, Default.dataSet.Names)));
    }
}

/// <summary>The schemas by category.</summary>
public sealed class CoreSchemaCollection : Dictionary<string, CoreSchema>
{
    public CoreSchemaCollection() { }
    internal CoreSchemaCollection(IEnumerable<KeyValuePair<string, CoreSchema>> schemas) : base(schemas) { }
}
