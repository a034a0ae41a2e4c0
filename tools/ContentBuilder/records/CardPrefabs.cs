using System.Globalization;

namespace Quorvex.Content;

/// <summary>
/// A battle loads the templates of a card before it starts, by the list in the card's Prefabs. This finds every unit and
/// projectile that the card can ever bring, through all skills, effects and buffs, and fills the list in.
/// </summary>
internal static class CardPrefabs
{
    private const string Prefabs = "Prefabs";

    /// <summary>What a card leads to in a battle. The card of a special ability has a list of its own.</summary>
    private static readonly HashSet<string> Followed = ["Unit", "Projectile", "Skill", "Effect", "Buff"];

    public static void Fill(RecordSet records, MistakeList mistakes)
    {
        foreach (var card in records.Drafts.Where(draft => draft.ID.Category == "Card" && records.Catalogue.FieldsOf("Card").ContainsKey(Prefabs)))
        {
            var record = records.Store.getCoreObject(card.ID)!;
            var needed = Reached(records, card).Where(id => id.Category is "Unit" or "Projectile").OrderBy(id => id.ID).ToList();
            if (!card.Fields.Exists(given => given.Field.Name == Prefabs))
            {
                record.setAttribute(Prefabs, string.Join(' ', needed.Select(id => id.ID.ToString(CultureInfo.InvariantCulture))));
                continue;
            }
            var given = record.getAttribute(Prefabs).ToString().Split(' ');
            foreach (var id in needed.Where(id => !given.Contains(id.ID.ToString(CultureInfo.InvariantCulture))))
                mistakes.Add(card.PlaceOf(Prefabs), $"the card can bring {id}, which is missing here; without {Prefabs} the list fills itself");
        }
    }

    private static HashSet<CoreID> Reached(RecordSet records, RecordDraft start)
    {
        var reached = new HashSet<CoreID>();
        var open = new Stack<RecordDraft>([start]);
        while (open.TryPop(out var draft))
            foreach (var (field, _) in draft.Fields.Where(given => given.Field.Name != Prefabs))
                foreach (var next in Targets(records, draft, field))
                    if (reached.Add(next.ID)) open.Push(next);
        return reached;
    }

    private static IEnumerable<RecordDraft> Targets(RecordSet records, RecordDraft draft, SchemaField field)
    {
        var categories = Catalogue.TargetsOf(field).Where(Followed.Contains).ToList();
        if (categories.Count == 0 || field.Type == SchemaType.Ids) return [];
        var value = records.Store.getCoreObject(draft.ID)!.getAttribute(field.Name).ToString();
        return from part in value.Split(' ')
               where References.TryNumber(part, out _)
               let id = int.Parse(part, CultureInfo.InvariantCulture)
               let found = categories.Select(category => records.Find(new CoreID(category, id))).FirstOrDefault(record => record is not null)
               where found is not null
               select found;
    }
}
