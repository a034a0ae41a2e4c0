using System.Text.Json;

namespace Quorvex.Content;

/// <summary>Stalls and their articles.</summary>
internal sealed class ShopRules(RowReader rows)
{
    public void Check()
    {
        foreach (var item in rows.All<AutoGen.ShopItem>())
            CheckArticle(item);
        foreach (var twice in rows.All<AutoGen.ShopItem>().Where(item => item.TimesIndex != 0).GroupBy(item => item.TimesIndex))
            foreach (var item in twice.Skip(1))
                rows.Mistake(item, nameof(item.TimesIndex), $"{twice.First().ID} is counted at {twice.Key} already");
        foreach (var stall in rows.All<AutoGen.ShopConfig>())
            foreach (var id in stall.ShopItemID ?? [])
                if (rows.Find(id) is AutoGen.ShopItem item) CheckSold(item, stall);
        foreach (var twice in rows.All<AutoGen.Subscription>().Where(content => content.Enable).GroupBy(content => content.Content))
            foreach (var content in twice.Skip(1))
                rows.Mistake(content, nameof(content.Content), $"{twice.First().ID} brings {twice.Key} already");
        foreach (var content in rows.All<AutoGen.Subscription>())
            foreach (var (field, value) in new[] { (nameof(content.Value1), content.Value1), (nameof(content.Value2), content.Value2) })
                if (!References.TryNumber(value, out _)) rows.Mistake(content, field, $"{field} has to be a whole number");
    }

    private void CheckArticle(AutoGen.ShopItem item)
    {
        if (item.CostType == AutoGen.EShopCostType.None) rows.Mistake(item, nameof(item.CostType), "an article costs something, or is Free");
        if (item.Packs == "") rows.Mistake(item, nameof(item.Packs), "an article holds something");
        foreach (var pack in RecordTexts.Json(item, item.Packs).Members())
        {
            var isRight = pack.Name switch
            {
                KSShopConfigDataCenter.PACKS_RESOURCE or KSShopConfigDataCenter.PACKS_STONE or KSShopConfigDataCenter.PACKS_LIMIT
                    or KSShopConfigDataCenter.PACKS_SUBSCRIPTION => IsNumber(pack.Value),
                KSShopConfigDataCenter.PACKS_CARD => Names<AutoGen.Card>(pack.Value, 2, 2),
                KSShopConfigDataCenter.PACKS_MATERIAL => Names<AutoGen.Item>(pack.Value, 2, 3),
                KSShopConfigDataCenter.PACKS_CHEST => IsNumber(pack.Value) || IsList(pack.Value, 2, 2),
                KSShopConfigDataCenter.PACKS_ZODIAC_ACTIVITY => IsNumber(pack.Value) || IsList(pack.Value, 1, 2),
                _ => false,
            };
            if (!isRight) rows.Mistake(item, nameof(item.Packs), $"the shop cannot read \"{pack.Name}\": {pack.Value.GetRawText()}");
        }
        if (RecordTexts.Json(item, item.Icon)?.Member("X3") is { } triple
            && !(References.TryNumber($"{triple}", out var text) && rows.Find<AutoGen.String>(text) is not null))
            rows.Mistake(item, nameof(item.Icon), "\"X3\" is the number of a text");
    }

    /// <summary>A chest is told by that of arena 1; each arena where the stall is open needs its own.</summary>
    private void CheckSold(AutoGen.ShopItem item, AutoGen.ShopConfig stall)
    {
        foreach (var pack in RecordTexts.Json(item, item.Packs).Members().Where(pack => pack.Name == KSShopConfigDataCenter.PACKS_CHEST))
        {
            if (pack.Value.TryNumber(out var first))
                foreach (var arena in rows.Arenas.Where(arena => arena.Arena >= stall.Arena))
                    CheckChest(item, arena.Arena, first);
            else if (IsList(pack.Value, 2, 2))
                CheckChest(item, pack.Value.NumberAt(0), pack.Value.NumberAt(1));
        }
        if (stall.Type == AutoGen.EShopType.ArenaPack
            && !(item.Icon.Split(' ') is [var stones, var gold] && IsArticle(stones) && IsArticle(gold)))
            rows.Mistake(item, nameof(item.Icon), "a pack of an arena names two articles here, whose pictures stand for its diamonds and its gold");
    }

    private void CheckChest(AutoGen.ShopItem item, int arena, int first)
    {
        if (rows.Find<AutoGen.ChestConfig>(first + arena - 1)?.Arena != arena)
            rows.Mistake(item, nameof(item.Packs), $"ChestConfig {first + arena - 1} should be the chest for arena {arena}");
    }

    private bool IsArticle(string number) => References.TryNumber(number, out var id) && rows.Find<AutoGen.ShopItem>(id) is not null;

    private bool Names<T>(JsonElement value, int least, int most) where T : CoreObjectProxy, IRecord =>
        IsList(value, least, most) && rows.Find<T>(value.NumberAt(0)) is not null;

    private static bool IsList(JsonElement value, int least, int most) =>
        value.ValueKind == JsonValueKind.Array && value.GetArrayLength() >= least && value.GetArrayLength() <= most
        && value.EnumerateArray().All(IsNumber);

    private static bool IsNumber(JsonElement value) => value.TryNumber(out _);
}
