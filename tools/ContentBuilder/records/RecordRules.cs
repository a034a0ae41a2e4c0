using System.Text;

namespace Quorvex.Content;

/// <summary>What must hold between records. A rule looks at the finished set and names the line to change.</summary>
internal static class RecordRules
{
    /// <summary>Categories that share their numbers, because one folder of templates or one list of effects serves both.</summary>
    private static readonly (string, string)[] SharedNumbers = [("Unit", "Projectile"), ("Skill", "Buff"), ("Item", "Card")];

    public static void Check(RecordSet records, MistakeList mistakes)
    {
        CheckSharedNumbers(records, mistakes);
        CheckCardSelectors(records, mistakes);
        CheckPlaceholders(records, mistakes);
    }

    private static void CheckSharedNumbers(RecordSet records, MistakeList mistakes)
    {
        foreach (var (first, second) in SharedNumbers)
            foreach (var draft in records.Drafts.Where(draft => draft.ID.Category == second))
                if (records.Find(new CoreID(first, draft.ID.ID)) is { } other)
                    mistakes.Add(draft.Place, $"{draft.ID} has the number of {other.ID} in {other.Place.File}, line {other.Place.Line}; "
                        + $"{first} and {second} share their numbers");
    }

    /// <summary>The computer player's rules say "any spell" and the like by these numbers.</summary>
    private static void CheckCardSelectors(RecordSet records, MistakeList mistakes)
    {
        foreach (var draft in records.Drafts.Where(draft => draft.ID is { Category: "Card", ID: >= 10 and <= 19 }))
            mistakes.Add(draft.Place, "the card numbers 10 to 19 stand for kinds of cards");
    }

    /// <summary>The game fills texts with numbers and names; a lone brace would stop it there.</summary>
    private static void CheckPlaceholders(RecordSet records, MistakeList mistakes)
    {
        foreach (var (_, text) in records.Drafts.Where(draft => draft.ID.Category == Texts.Category).SelectMany(draft => draft.Fields))
        {
            try
            {
                CompositeFormat.Parse(text.Text);
            }
            catch (FormatException)
            {
                mistakes.Add(text.Place, "placeholders are written {0}, and a brace of the text itself twice: {{");
            }
        }
    }
}
