using System.Globalization;
using System.Text.Json;
using Quorvex.Content.Json;

namespace Quorvex.Content.Records;

/// <summary>
/// Gives every record its number before any value is read, since records name each other in any order. A record may also
/// stand right where another one refers to it; it then gets the next free number after its owner's.
/// </summary>
internal sealed class RecordPlan(Catalogue catalogue, Patterns patterns, RecordSet records, MistakeList mistakes)
{
    private const int DeepestNesting = 12;

    public void Add(List<RecordEntry> entries)
    {
        var drafts = new List<(RecordDraft, Node)>();
        foreach (var entry in entries)
        {
            if (entry.Number is not { } number) continue;
            var draft = new RecordDraft(new(entry.Category, number), entry.Name, entry.Place);
            if (records.Add(draft, mistakes)) drafts.Add((draft, entry.Body));
        }
        foreach (var (draft, body) in drafts)
            Fill(draft, body, depth: 0);
    }

    private void Fill(RecordDraft draft, Node body, int depth)
    {
        var category = draft.ID.Category;
        var fields = catalogue.FieldsOf(category);
        if (body.Kind == JsonValueKind.String && category == Texts.Category)
        {
            draft.Fields.Add((fields[Texts.English], body));
            return;
        }
        if (body.Kind != JsonValueKind.Object)
        {
            mistakes.Add(body.Place, $"expected an object with fields of {category}");
            return;
        }
        foreach (var member in patterns.Complete(category, body).Members)
        {
            if (!fields.TryGetValue(member.Name, out var field))
            {
                mistakes.Add(member.Place, $"{category} has no field {member.Name}{Likeness.Hint(member.Name, fields.Keys)}");
                continue;
            }
            draft.Fields.Add((field, member.Value));
            var targets = Catalogue.TargetsOf(field);
            if (catalogue.CodesOf(field) is not null) continue;
            if (targets.Length == 0) FindInner(draft, field, member.Value, depth);
            else if (member.Value.Kind != JsonValueKind.Array) Reference(draft, field, targets, member.Value, depth);
            else member.Value.Items.ForEach(item => Reference(draft, field, targets, item, depth));
        }
    }

    /// <summary>A value of a field that refers to records: it may be a whole record, or a new English text.</summary>
    private void Reference(RecordDraft owner, SchemaField field, string[] targets, Node value, int depth)
    {
        if (Wrapped(value) is { } wrapped)
            AddInner(owner, field, wrapped.Category, value, wrapped.Body, depth);
        else if (value.Kind == JsonValueKind.Object && targets.Length > 1)
            mistakes.Add(value.Place, $"say which kind of record this is: {{ \"@{targets[0]}\": {{ ... }} }}");
        else if (value.Kind == JsonValueKind.Object || Texts.IsNew(field, value))
            AddInner(owner, field, targets[0], value, value, depth);
    }

    /// <summary>Texts of any form may hold numbers of records as well.</summary>
    private void FindInner(RecordDraft owner, SchemaField field, Node value, int depth)
    {
        if (Wrapped(value) is { } wrapped)
        {
            AddInner(owner, field, wrapped.Category, value, wrapped.Body, depth);
            return;
        }
        foreach (var inside in value.Members.Select(member => member.Value).Concat(value.Items))
            FindInner(owner, field, inside, depth);
    }

    private void AddInner(RecordDraft owner, SchemaField field, string category, Node value, Node body, int depth)
    {
        if (!catalogue.Has(category))
        {
            mistakes.Add(value.Place, $"there is no category {category}{Likeness.Hint(category, catalogue.Categories)}");
            return;
        }
        if (depth >= DeepestNesting)
        {
            mistakes.Add(value.Place, "records stand in each other without an end");
            return;
        }
        var name = owner.Name == "" ? "" : $"{owner.Name}.{field.Name}";
        for (var i = 2; name != "" && records.Find(category, name) is not null; i++)
            name = string.Create(CultureInfo.InvariantCulture, $"{owner.Name}.{field.Name}.{i}");
        var draft = new RecordDraft(new(category, records.FreeNumberAfter(owner.ID.ID)), name, value.Place);
        records.Add(draft, mistakes);
        owner.Inner.Add(value, draft);
        Fill(draft, body, depth + 1);
    }

    /// <summary>{ "@Buff": { ... } } is a record of that category wherever it stands.</summary>
    private static (string Category, Node Body)? Wrapped(Node value) =>
        value.Members is [var only] && only.Name.StartsWith('@') ? (only.Name[1..], only.Value) : null;
}
