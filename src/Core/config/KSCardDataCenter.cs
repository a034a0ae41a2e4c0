using System.Collections.Concurrent;

namespace Quorvex;

/// <summary>A card with the skills that its text of numbers names; where a part names none, its place is empty.</summary>
public readonly record struct CardCacheData(AutoGen.Card Card, AutoGen.Skill?[] SpecialSkillList);

/// <summary>Keeps the cards' skills at hand. Battles ask from several threads.</summary>
public static class KSCardDataCenter
{
    private static readonly SheetTable<ConcurrentDictionary<AutoGen.Card, CardCacheData>> m_Caches = new(() => new());

    public static CardCacheData GetCache(AutoGen.Card card) =>
        m_Caches.Value.GetOrAdd(card, static card => new(card, GetSkillIDList(card.SpecialSkillID)));

    public static AutoGen.Skill?[] GetSkillIDList(string idStr) => Array.ConvertAll(idStr.Split(' '), static part =>
        RecordTexts.TryNumber(part, out var id) && id >= 1 ? AutoGen.Skill.Resolve(id) : null);

    public static void Reset() => m_Caches.Reset();
}
