using System.Globalization;
using System.Text.Json;

namespace Quorvex.Content;

/// <summary>
/// Finds the records that values refer to: by number, by "@name" where the field tells the category, by "@Category/name"
/// anywhere, and by "Category:@name" where the identity itself is wanted.
/// </summary>
internal sealed class References(RecordSet records, MistakeList mistakes)
{
    private readonly Catalogue catalogue = records.Catalogue;

    /// <summary>The record of one of the categories; number 0 stands for none. Null after a mistake.</summary>
    public CoreID? Resolve(RecordDraft? draft, string[] categories, Node node)
    {
        // RecordPlan filed records written in place under their node. Looking there first matters
        // for a new text, whose node is a plain string that the lines below would refuse.
        if (draft?.Inner.GetValueOrDefault(node) is { } inner)
            return categories.Contains(inner.ID.Category) ? inner.ID : WrongKind(categories, inner.ID.Category, node.Place);
        if (node.Kind == JsonValueKind.String && node.Text.StartsWith('@')) return Named(categories, node.Text[1..], node.Place);
        if (node.Kind == JsonValueKind.Number && TryNumber(node.Text, out var number)) return Numbered(categories, number, node.Place);
        return Mistake(node.Place, $"expected {string.Join(" or ", categories)}: a number, or \"@name\"");
    }

    public CoreID? Numbered(string[] categories, int number, Place place)
    {
        // Zero needs no record and takes the first category, so the list must not be empty here.
        if (number == 0) return new CoreID(categories[0], 0);
        // The first category that has the number wins, so the order of the list counts.
        foreach (var category in categories)
            if (records.Find(new CoreID(category, number)) is { } found) return found.ID;
        return Mistake(place, $"there is no {string.Join(" or ", categories)} {number}");
    }

    /// <summary>"Category:number" for an identity written with a name or a number, or null after a mistake.</summary>
    public string? Identity(string text, Place place)
    {
        if (!IsIdentity(text))
        {
            mistakes.Add(place, $"\"{text}\" is no identity, as \"Card:@name\" or \"Card:100210100\"");
            return null;
        }
        var colon = text.IndexOf(':', StringComparison.Ordinal);
        var (category, rest) = (text[..colon], text[(colon + 1)..]);
        var id = rest[0] == '@' ? Named([category], rest[1..], place) : Numbered([category], int.Parse(rest, CultureInfo.InvariantCulture), place);
        return id?.CombinedID;
    }

    /// <summary>A value inside of a text or of JSON: the number or identity that it refers to, or null where it refers to nothing.</summary>
    public object? Replacement(RecordDraft? draft, Node node)
    {
        if (draft?.Inner.GetValueOrDefault(node) is { } inner) return inner.ID.ID;
        if (node.Kind != JsonValueKind.String) return null;
        if (node.Text.StartsWith('@') && node.Text.Contains('/', StringComparison.Ordinal))
            return Named([], node.Text[1..], node.Place)?.ID;
        return IsIdentity(node.Text) ? Identity(node.Text, node.Place) : null;
    }

    /// <summary>
    /// A sign is allowed, but no blanks, decimals or separators: "-5" passes, " 5" and "1.0" do
    /// not.
    /// </summary>
    public static bool TryNumber(string text, out int number) =>
        int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);

    private CoreID? Named(string[] categories, string name, Place place)
    {
        var slash = name.IndexOf('/', StringComparison.Ordinal);
        if (slash >= 0)
        {
            var category = name[..slash];
            if (!catalogue.Has(category))
                return Mistake(place, $"there is no category {category}{Likeness.Hint(category, catalogue.Categories)}");
            // An empty list stands for any category.
            if (categories.Length > 0 && !categories.Contains(category))
                return WrongKind(categories, category, place);
            (categories, name) = ([category], name[(slash + 1)..]);
        }
        // A name is unique only within its category, so a field with several targets can match
        // more than once; the writer must then add the category.
        var found = categories.Select(category => records.Find(category, name)).OfType<RecordDraft>().ToList();
        if (found.Count == 1) return found[0].ID;
        if (found.Count > 1) return Mistake(place, $"several records are called {name}; write \"@{found[0].ID.Category}/{name}\"");
        if (categories.Any(category => records.IsPattern(category, name)))
            return Mistake(place, $"{name} is a pattern; without a number it is only good for \"like\"");
        var known = categories.SelectMany(records.NamesOf);
        return Mistake(place, $"there is no {string.Join(" or ", categories)} {name}{Likeness.Hint(name, known)}");
    }

    /// <summary>
    /// A colon alone makes no identity: "Note: 5" is ordinary text unless Note is a category, and
    /// even "Card: 5" fails because of the blank.
    /// </summary>
    private bool IsIdentity(string text) =>
        text.IndexOf(':', StringComparison.Ordinal) is > 0 and var colon && catalogue.Has(text[..colon]) && colon + 1 < text.Length
        && (text[colon + 1] == '@' || TryNumber(text[(colon + 1)..], out _));

    private CoreID? WrongKind(string[] wanted, string category, Place place) =>
        Mistake(place, $"expected {string.Join(" or ", wanted)}, not {category}");

    private CoreID? Mistake(Place place, string text)
    {
        mistakes.Add(place, text);
        return null;
    }
}
