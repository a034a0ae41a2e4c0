namespace Quorvex.Content;

/// <summary>A hint why two cards go well together: a text that has both their names, as in "squire+field-medic".</summary>
internal sealed record CardCombination(RecordDraft Text, RecordDraft First, RecordDraft Second)
{
    /// <param name="records">All records.</param>
    /// <param name="mistake">Takes the place of a hint that is none, and what is wrong with it.</param>
    public static IEnumerable<CardCombination> All(RecordSet records, Action<Place, string>? mistake = null)
    {
        foreach (var text in records.Drafts.Where(draft => draft.ID.Category == Texts.Category && draft.Name.Contains('+', StringComparison.Ordinal)))
        {
            var cards = Array.ConvertAll(text.Name.Split('+'), name => (Name: name, Card: records.Find("Card", name)));
            if (cards is [(_, { } first), (_, { } second)] && first != second)
                yield return new(text, first, second);
            else if (cards.FirstOrDefault(card => card.Card is null) is { Name: { } unknown })
                mistake?.Invoke(text.Place, $"there is no card {unknown}{Likeness.Hint(unknown, records.NamesOf("Card"))}");
            else
                mistake?.Invoke(text.Place, "a combination is made of two cards");
        }
    }

    /// <summary>The other card, if this one is part of it.</summary>
    public CoreID? Beside(CoreID card) => card == First.ID ? Second.ID : card == Second.ID ? First.ID : null;
}
