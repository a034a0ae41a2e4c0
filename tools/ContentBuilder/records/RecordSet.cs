namespace Quorvex.Content;

/// <summary>A record with its number, and the values that its source gives to fields.</summary>
internal sealed class RecordDraft(CoreID id, string name, Place place)
{
    public CoreID ID { get; } = id;
    public string Name { get; } = name;
    public Place Place { get; } = place;
    public List<(SchemaField Field, Node Value)> Fields { get; } = [];

    /// <summary>Records that stand in place of a reference to them.</summary>
    public Dictionary<Node, RecordDraft> Inner { get; } = [];

    /// <summary>Where a field got its value, or the record's first line.</summary>
    public Place PlaceOf(string field) => Fields.Find(given => given.Field.Name == field).Value?.Place ?? Place;
}

/// <summary>All records of the content: by name for whoever writes content, as objects of their classes for its checks.</summary>
internal sealed class RecordSet(Catalogue catalogue)
{
    private readonly OrderedDictionary<CoreID, RecordDraft> byID = [];
    private readonly Dictionary<(string Category, string Name), RecordDraft> byName = [];
    private readonly HashSet<(string Category, string Name)> patterns = [];
    private readonly HashSet<int> numbers = [];

    public Catalogue Catalogue => catalogue;

    public CoreObjectProxyManager Store { get; } = new(catalogue.File);

    /// <summary>In the order of the data sheet.</summary>
    public IReadOnlyList<RecordDraft> Drafts => byID.Values;

    public RecordDraft? Find(CoreID id) => byID.GetValueOrDefault(id);
    public RecordDraft? Find(string category, string name) => byName.GetValueOrDefault((category, name));
    public IEnumerable<string> NamesOf(string category) =>
        byName.Keys.Where(key => key.Category == category).Select(key => key.Name);

    public bool IsPattern(string category, string name) => patterns.Contains((category, name));
    public void AddPattern(string category, string name) => patterns.Add((category, name));

    public bool Add(RecordDraft draft, MistakeList mistakes)
    {
        if (!byID.TryAdd(draft.ID, draft))
        {
            mistakes.Add(draft.Place, $"{draft.ID} stands in {Where(byID[draft.ID])} already");
            return false;
        }
        if (draft.Name != "" && !byName.TryAdd((draft.ID.Category, draft.Name), draft))
            mistakes.Add(draft.Place, $"{draft.ID.Category} \"{draft.Name}\" stands in {Where(byName[(draft.ID.Category, draft.Name)])} already");
        numbers.Add(draft.ID.ID);
        return true;
    }

    /// <summary>The next number after this one that no record of any category has.</summary>
    public int FreeNumberAfter(int number)
    {
        while (!numbers.Add(++number)) { }
        return number;
    }

    public byte[] ToSheet()
    {
        var writer = new ByteWriter(1 << 20);
        Store.writeBinary(writer);
        return writer.Written.ToArray();
    }

    private static string Where(RecordDraft draft) => $"{draft.Place.File}, line {draft.Place.Line},";
}
