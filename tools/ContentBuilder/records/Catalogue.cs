namespace Quorvex.Content;

/// <summary>content/records.schema, made for looking things up.</summary>
internal sealed class Catalogue
{
    public const string FileName = "records.schema";

    private readonly Dictionary<string, Dictionary<string, SchemaField>> records;
    private readonly Dictionary<string, Dictionary<string, int>> codes;

    private Catalogue(SchemaFile file)
    {
        File = file;
        records = file.Records.ToDictionary(record => record.Name, record => record.Fields.ToDictionary(field => field.Name));
        this.codes = file.Codes.Concat(file.Enums).ToDictionary(codes => codes.Name, codes => new Dictionary<string, int>(codes.Values));
    }

    public SchemaFile File { get; }
    public IEnumerable<string> Categories => records.Keys;

    public static Catalogue? Read(string folder, MistakeList mistakes)
    {
        var file = SchemaFile.Parse(System.IO.File.ReadAllText(Path.Combine(folder, FileName)));
        foreach (var error in file.Errors)
            mistakes.Add(new Place(FileName, error.Line), error.Message);
        return file.Errors.Count == 0 ? new(file) : null;
    }

    public bool Has(string category) => records.ContainsKey(category);
    public Dictionary<string, SchemaField> FieldsOf(string category) => records[category];

    /// <summary>The names of a field's numbers, or null where it takes any number.</summary>
    public Dictionary<string, int>? CodesOf(SchemaField field) =>
        field.Type is SchemaType.Int or SchemaType.Enum ? codes.GetValueOrDefault(field.Reference) : null;

    /// <summary>The categories that the field refers to; none for a field of another kind.</summary>
    public static string[] TargetsOf(SchemaField field) => field.Type switch
    {
        SchemaType.Ids => [field.Reference],
        SchemaType.Int or SchemaType.Text when field.Reference != "" => field.Reference.Split('|'),
        _ => [],
    };
}
