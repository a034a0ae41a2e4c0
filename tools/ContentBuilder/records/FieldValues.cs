using System.Globalization;
using System.Text.Json;

namespace Quorvex.Content;

/// <summary>Turns what content gives to a field into the field's value.</summary>
internal sealed class FieldValues(Catalogue catalogue, References references, MistakeList mistakes)
{
    private readonly TextForms texts = new(references, mistakes);

    /// <summary>The value, or null after a mistake. Defaults of the catalogue belong to no record.</summary>
    public CoreValue? Read(RecordDraft? draft, SchemaField field, Node node)
    {
        if (node.Kind == JsonValueKind.Null) return Mistake(node.Place, $"leave {field.Name} out where it has no value");
        return field.Type switch
        {
            SchemaType.Enum => Code(field, node) is { } code ? (uint)code : (CoreValue?)null,
            SchemaType.Int => Whole(draft, field, node) is { } number ? number : (CoreValue?)null,
            SchemaType.Real => Real(node),
            SchemaType.Flag => node.Kind is JsonValueKind.True or JsonValueKind.False
                ? node.Kind == JsonValueKind.True
                : Mistake(node.Place, "expected true or false"),
            SchemaType.Text => texts.Write(draft, field, node) is { } text ? text : (CoreValue?)null,
            _ => List(draft, field, node),
        };
    }

    private int? Whole(RecordDraft? draft, SchemaField field, Node node)
    {
        if (catalogue.CodesOf(field) is not null) return Code(field, node);
        if (Catalogue.TargetsOf(field) is { Length: > 0 } categories) return references.Resolve(draft, categories, node)?.ID;
        if (references.Replacement(draft, node) is int found) return found;
        if (node.Kind == JsonValueKind.Number && References.TryNumber(node.Text, out var number)) return number;
        mistakes.Add(node.Place, "expected a whole number");
        return null;
    }

    private int? Code(SchemaField field, Node node)
    {
        var codes = catalogue.CodesOf(field)!;
        if (node.Kind == JsonValueKind.String && codes.TryGetValue(node.Text, out var code)) return code;
        if (node.Kind == JsonValueKind.Number && References.TryNumber(node.Text, out code) && codes.ContainsValue(code)) return code;
        mistakes.Add(node.Place, $"{node.Text} is no {field.Reference}: {string.Join(", ", codes.Keys)}");
        return null;
    }

    private CoreValue? Real(Node node) =>
        node.Kind == JsonValueKind.Number && double.Parse(node.Text, CultureInfo.InvariantCulture) is var value && double.IsFinite(value)
            ? value
            : Mistake(node.Place, "expected a number");

    private CoreValue? List(RecordDraft? draft, SchemaField field, Node node)
    {
        var items = node.Kind == JsonValueKind.Array ? node.Items : [node];
        var ids = items.Select(item => references.Resolve(draft, [field.Reference], item)).ToList();
        return ids.Contains(null) ? null : ids.Select(id => id!.Value).ToArray();
    }

    private CoreValue? Mistake(Place place, string text)
    {
        mistakes.Add(place, text);
        return null;
    }
}
