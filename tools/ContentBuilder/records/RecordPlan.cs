using System.Globalization;
using System.Text.Json;

namespace Quorvex.Content;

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
            if (entry.Number is not { } number)
            {
                records.AddPattern(entry.Category, entry.Name);
                continue;
            }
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
        var complete = patterns.Complete(category, body);
        foreach (var member in complete.Members)
        {
            if (!fields.TryGetValue(member.Name, out var plain))
            {
                mistakes.Add(member.Place, $"{category} has no field {member.Name}{Likeness.Hint(member.Name, fields.Keys)}");
                continue;
            }
            var field = Parameters.Of(catalogue, category, complete, plain);
            if (AddInside(draft, field, member.Value, depth)) draft.Fields.Add((field, member.Value));
        }
    }

    /// <summary>Adds the records that stand in the value of a field; false after a mistake.</summary>
    private bool AddInside(RecordDraft owner, SchemaField field, Node value, int depth)
    {
        if (Wrapped(value) is { } wrapped) return Add(owner, field, wrapped.Kind, value, wrapped.Body, depth);
        var targets = catalogue.CodesOf(field) is null ? Catalogue.TargetsOf(field) : [];
        if (targets.Length == 0 || value.Kind == JsonValueKind.Array)
            return value.Members.Select(member => member.Value).Concat(value.Items).ToList()
                .FindAll(inside => !AddInside(owner, field, inside, depth)).Count == 0;
        if (value.Kind != JsonValueKind.Object && !Texts.IsNew(field, value)) return true;
        if (targets.Length == 1) return Add(owner, field, targets[0], value, value, depth);
        mistakes.Add(value.Place, $"say which kind of record this is: {{ \"@{targets[0]}\": {{ ... }} }}");
        return false;
    }

    /// <param name="kind">The category, and the record's name if it has one of its own.</param>
    private bool Add(RecordDraft owner, SchemaField field, string kind, Node value, Node body, int depth)
    {
        var (category, ownName) = kind.Split(' ', 2) is [var first, var second] ? (first, second) : (kind, "");
        if (!catalogue.Has(category))
        {
            mistakes.Add(value.Place, $"there is no category {category}{Likeness.Hint(category, catalogue.Categories)}");
            return false;
        }
        if (depth >= DeepestNesting)
        {
            mistakes.Add(value.Place, "records stand in each other without an end");
            return false;
        }
        var name = ownName != "" || owner.Name == "" ? ownName : $"{owner.Name}.{field.Name}";
        for (var i = 2; name != ownName && records.Find(category, name) is not null; i++)
            name = string.Create(CultureInfo.InvariantCulture, $"{owner.Name}.{field.Name}.{i}");
        var draft = new RecordDraft(new(category, records.FreeNumberAfter(owner.ID.ID)), name, value.Place);
        records.Add(draft, mistakes);
        owner.Inner.Add(value, draft);
        Fill(draft, body, depth + 1);
        return true;
    }

    /// <summary>{ "@Buff": { ... } } or { "@Buff slow": { ... } } is a record of that category wherever it stands.</summary>
    private static (string Kind, Node Body)? Wrapped(Node value) =>
        value.Members is [var only] && only.Name.StartsWith('@') ? (only.Name[1..], only.Value) : null;
}
