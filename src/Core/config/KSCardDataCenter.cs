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

    /// <summary>The player's own record of a card.</summary>
    public static AutoGen.CardEntity? GetHoldCard(int assetID, AutoGen.Account? account)
    {
        foreach (var id in account?.CardBackpack ?? [])
            if (AutoGen.CardEntity.Resolve(id.ID) is { } held && held.Template == assetID) return held;
        return null;
    }

    /// <summary>What it takes to wake a card's special ability, beside gold.</summary>
    public static List<(int Item, int Count)> GetMaterials(AutoGen.Card card)
    {
        var materials = new List<(int, int)>(4);
        Add(card.Material1ID, card.Material1Number);
        Add(card.Material2ID, card.Material2Number);
        Add(card.Material3ID, card.Material3Number);
        Add(card.Material4ID, card.Material4Number);
        return materials;

        void Add(CoreID[]? item, int count)
        {
            if (item is [{ ID: not 0 and var id }, ..]) materials.Add((id, count));
        }
    }

    /// <summary>Gold for waking a card's special ability; none for what cannot be bought.</summary>
    public static int? GetSpecialAbilityCost(AutoGen.Card card)
    {
        var rules = KSGameConfigDataCenter.GConfig;
        if (KSLimitDataCenter.IsLimit(card.ID)) return rules.SpecialAbilityCostZodiac;
        var prices = RecordTexts.Numbers(rules, rules.SpecialAbilityCostBase);
        return card.Rarity >= 1 && card.Rarity <= prices.Count ? prices[card.Rarity - 1] : null;
    }

    public static void Reset() => m_Caches.Reset();
}
