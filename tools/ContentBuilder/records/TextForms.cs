/*
 * Turns the value of a text field into the exact string that is stored for it. Write picks a
 * writer by the field's form; each one checks the node, and gives null once something is wrong.
 * The writers for records and identities leave the lookup to References, while lists of plain
 * numbers go through Numbers. Arrays and ready-made strings end in the same text, so [1, 2] and
 * "1,2" are equal for a form with commas.
 */
using System.Globalization;
using System.Text.Json;

namespace Quorvex.Content;

/// <summary>
/// Writes the texts that hold more than text. Their readers in the game are strict, so each form is checked here. Content may
/// give the text itself, or what it stands for: an array, an object, a number.
/// </summary>
internal sealed class TextForms(References references, MistakeList mistakes)
{
    private const int Rarities = 4;

    /// <summary>The field's text, or null after a mistake.</summary>
    public string? Write(RecordDraft? draft, SchemaField field, Node node)
    {
        // An empty text skips the check of its form only where the field's default is empty too.
        if (node is { Kind: JsonValueKind.String, Text: "" } && field.Default is "") return "";
        // The two numbers given to Numbers are the least and the greatest count allowed, so "pair"
        // takes exactly two and "amount" one or two. An unknown form is a mistake of the
        // catalogue, hence the place there instead of the node's.
        return field.Form switch
        {
            "" => Free(draft, node),
            "json" => Json(draft, node),
            "count" => Count(node),
            "date" => Date(node),
            "id" => RecordNumbers(draft, field, node, most: 1),
            "ids" => RecordNumbers(draft, field, node, most: int.MaxValue),
            "identity" => Identities(node, most: 1),
            "identities" => Identities(node, most: int.MaxValue),
            "numbers" => Numbers(node, ',', 1, int.MaxValue),
            "spaced" => Numbers(node, ' ', 1, int.MaxValue),
            "rarities" => Numbers(node, ',', Rarities, Rarities),
            "pair" => Ascending(node, Numbers(node, ',', 2, 2)),
            "amount" => Ascending(node, Numbers(node, ',', 1, 2)),
            _ => Mistake(new(Catalogue.FileName, field.Line), $"there is no form of text called {field.Form}"),
        };
    }

    private string? Free(RecordDraft? draft, Node node) => node.Kind switch
    {
        JsonValueKind.Object or JsonValueKind.Array or JsonValueKind.String when references.Replacement(draft, node) is { } found =>
            Convert.ToString(found, CultureInfo.InvariantCulture),
        JsonValueKind.Object or JsonValueKind.Array => Json(draft, node),
        JsonValueKind.String or JsonValueKind.Number => node.Text,
        _ => Mistake(node.Place, "expected a text"),
    };

    private string? Json(RecordDraft? draft, Node node)
    {
        // The callback swaps references inside for their numbers or identities.
        if (node.Kind is JsonValueKind.Object or JsonValueKind.Array)
            return node.ToJson(inside => references.Replacement(draft, inside));
        if (node.Kind != JsonValueKind.String) return Mistake(node.Place, "expected an object or an array");
        // A string is parsed and sent through this method again, so JSON written as text gets the
        // same check and replacements as an object written directly.
        return JsonSource.Parse(node.Text, node.Place, mistakes) is { } parsed ? Json(draft, parsed) : null;
    }

    /// <summary>How many there are: a number, or an object from each possible number to its weight, the least first.</summary>
    private string? Count(Node node)
    {
        if (node.Kind == JsonValueKind.String) return JsonSource.Parse(node.Text, node.Place, mistakes) is { } parsed ? Count(parsed) : null;
        if (node.Kind == JsonValueKind.Number && IsNumber(node.Text)) return node.Text;
        if (node.Kind != JsonValueKind.Object || node.Members.Count == 0)
            return Mistake(node.Place, "expected a number, or an object { \"count\": weight }");
        var previous = int.MinValue;
        foreach (var member in node.Members)
        {
            // Keys must rise strictly, which also refuses duplicates: { "1": 50, "3": 10 } passes,
            // but with "3" first the "1" is refused, as 1 <= 3.
            if (!References.TryNumber(member.Name, out var count) || count <= previous)
                return Mistake(member.Place, $"\"{member.Name}\" is no count above the one before it");
            if (!IsNumber(member.Value.Text)) return Mistake(member.Value.Place, "expected a weight, a whole number");
            previous = count;
        }
        return node.ToJson();
    }

    /// <summary>
    /// Parsing only checks, and refuses days such as February 30; the text is stored as it was
    /// written.
    /// </summary>
    private string? Date(Node node) =>
        DateTime.TryParseExact(node.Text, RecordTexts.DateForm, CultureInfo.InvariantCulture, DateTimeStyles.None, out _)
            ? node.Text
            : Mistake(node.Place, $"\"{node.Text}\" is no date as 2027-01-31 18:00:00");

    private string? RecordNumbers(RecordDraft? draft, SchemaField field, Node node, int most)
    {
        var categories = Catalogue.TargetsOf(field);
        // A string without "@" is a list of numbers such as "12 15", unless RecordPlan made a
        // record of it: a new text also comes as a plain string and has to reach Resolve below.
        // Numbers checks each part first, so int.Parse cannot fail.
        if (node.Kind == JsonValueKind.String && !node.Text.StartsWith('@') && draft?.Inner.ContainsKey(node) != true)
            return Numbers(node, ' ', 1, most) is { } list
                ? Join(' ', list.Split(' '), number => Text(references.Numbered(categories, int.Parse(number, CultureInfo.InvariantCulture), node.Place)))
                : null;
        // A single value is treated as a list of one. Items may mix numbers, names and records
        // written in place, and an empty array gives an empty text.
        var items = node.Kind == JsonValueKind.Array ? node.Items : [node];
        return items.Count <= most
            ? Join(' ', items, item => Text(references.Resolve(draft, categories, item)))
            : Mistake(node.Place, "expected one record");

        static string? Text(CoreID? id) => id?.ID.ToString(CultureInfo.InvariantCulture);
    }

    private string? Identities(Node node, int most)
    {
        // An array is measured by its length; anything else has to be a string.
        if (node.Kind == JsonValueKind.Array ? node.Items.Count > most : node.Kind != JsonValueKind.String)
            return Mistake(node.Place, "expected an identity, as \"Card:@name\"");
        if (node.Kind == JsonValueKind.Array) return Join(' ', node.Items, item => references.Identity(item.Text, item.Place));
        // Where one identity is wanted the text is not split, so two with a blank between them
        // fail as a single bad identity.
        return Join(' ', most == 1 ? [node.Text] : node.Text.Split(' '), text => references.Identity(text, node.Place));
    }

    private string? Numbers(Node node, char separator, int least, int most)
    {
        // Two separators in a row leave an empty part, which is no number, so "1  2" is refused. A
        // plain JSON number becomes a list of one.
        var parts = node.Kind == JsonValueKind.Array ? node.Items.ConvertAll(item => item.Text) : [.. node.Text.Split(separator)];
        if (parts.TrueForAll(IsNumber) && parts.Count >= least && parts.Count <= most) return string.Join(separator, parts);
        var wanted = most == int.MaxValue ? "whole numbers" : least == most ? $"{most} whole numbers" : $"{least} to {most} whole numbers";
        var between = separator == ',' ? "commas" : "single blanks";
        return Mistake(node.Place, $"expected {wanted}, in an array or with {between} between them");
    }

    private string? Ascending(Node node, string? pair)
    {
        if (pair is null) return null;
        var numbers = pair.Split(',').Select(part => int.Parse(part, CultureInfo.InvariantCulture)).ToList();
        // Equal numbers pass, as does a single one, which is compared with itself: "3,3" and "4"
        // are fine, "5,2" is not.
        return numbers[0] <= numbers[^1] ? pair : Mistake(node.Place, $"{pair}: the lower number comes first");
    }

    private static string? Join<T>(char separator, IEnumerable<T> parts, Func<T, string?> write)
    {
        // All parts are written before the test for null, so one build reports each bad part and
        // not just the first.
        var written = parts.Select(write).ToList();
        return written.Contains(null) ? null : string.Join(separator, written);
    }

    private static bool IsNumber(string text) => References.TryNumber(text, out _);

    private string? Mistake(Place place, string text)
    {
        mistakes.Add(place, text);
        return null;
    }
}
