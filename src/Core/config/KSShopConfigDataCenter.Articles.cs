/*
 * Turns a shop record's JSON contents and cost fields into plain numbers. A stall needs one
 * number, which StallNumber finds; a full article goes through ReadPacks first and ReadCost
 * second, because a price that follows from a chest needs the chest number that ReadPacks has
 * worked out. That number can depend on the account's trophies, so one record may give two players
 * different contents and prices.
 */
using System.Text.Json;

namespace Quorvex;

public static partial class KSShopConfigDataCenter
{
    /// <summary>The one number that a stall shows of an article.</summary>
    private static int? StallNumber(AutoGen.ShopItem item, AutoGen.Account? account)
    {
        // TryGetProperty throws on anything but an object, so other kinds end here, and
        // GetShopList leaves the article out.
        if (RecordTexts.Json(item, item.Packs) is not { ValueKind: JsonValueKind.Object } packs) return null;
        // The first of these keys with a whole number wins; a chest given as an array is passed
        // over.
        foreach (var key in (ReadOnlySpan<string>)[PACKS_RESOURCE, PACKS_STONE, PACKS_CHEST, PACKS_SUBSCRIPTION])
            if (packs.TryGetProperty(key, out var value) && value.TryNumber(out var number))
                return key == PACKS_CHEST ? ChestOf(number, account) : number;
        return null;
    }

    /// <summary>None where the text holds nothing that is known.</summary>
    private static Dictionary<string, int>? ReadPacks(AutoGen.ShopItem item, AutoGen.Account? account)
    {
        if (RecordTexts.Json(item, item.Packs) is not { } json)
        {
            Log.ErrorOnce($"Failed to parse packs, item:{item.ID}");
            return null;
        }
        // Stays null until a known key turns up; a known key with an unusable value still yields
        // an empty table.
        Dictionary<string, int>? packs = null;
        foreach (var entry in ((JsonElement?)json).Members())
            if (IsKnown(entry.Name)) AddPack(packs ??= [], entry.Name, entry.Value, account);
        return packs;
    }

    private static bool IsKnown(string key) =>
        key is PACKS_RESOURCE or PACKS_STONE or PACKS_CARD or PACKS_MATERIAL or PACKS_CHEST or PACKS_LIMIT or PACKS_ZODIAC_ACTIVITY;

    private static void AddPack(Dictionary<string, int> packs, string key, JsonElement value, AutoGen.Account? account)
    {
        var isNumber = value.TryNumber(out var number);
        var length = value.ValueKind == JsonValueKind.Array ? value.GetArrayLength() : 0;
        switch (key)
        {
            case PACKS_RESOURCE or PACKS_STONE when isNumber:
                // A key that occurs twice in the JSON adds up: 100 and 50 give 150.
                packs[key] = packs.GetValueOrDefault(key) + number;
                break;
            case PACKS_LIMIT when isNumber:
                packs[key] = number;
                break;
            case PACKS_CARD or PACKS_MATERIAL when length >= 2:
                packs[key] = value.NumberAt(0);
                packs[ARGS_NUM] = value.NumberAt(1);
                if (key == PACKS_MATERIAL && length > 2) packs[ARGS_RANGE] = value.NumberAt(2);
                break;
            case PACKS_CHEST when isNumber:
                packs[key] = ChestOf(number, account);
                break;
            case PACKS_CHEST when length >= 2:
                // The same sum as in ChestOf, with the second number in place of the player's
                // arena: [101, 3] gives 103.
                packs[key] = value.NumberAt(0) + value.NumberAt(1) - 1;
                break;
            case PACKS_ZODIAC_ACTIVITY when isNumber || length >= 1:
                // Without a current sign nothing is added. Otherwise its item goes in as a
                // material, and the numbers sit one place earlier than in a material's array
                // because the sign supplies the ID.
                if (KSZodiacActivityDataCenter.GetZodiac() is var zodiac && zodiac == CoreID.Empty) break;
                packs[PACKS_MATERIAL] = zodiac.ID;
                packs[ARGS_NUM] = isNumber ? number : value.NumberAt(0);
                if (length > 1) packs[ARGS_RANGE] = value.NumberAt(1);
                break;
        }
    }

    /// <summary>Chests of a kind are numbered by arena, the first of them being that of arena 1.</summary>
    private static int ChestOf(int first, AutoGen.Account? account) => KSArenaConfigDataCenter.GetArena(account?.Trophy ?? 0) + first - 1;

    private static Dictionary<string, int>? ReadCost(AutoGen.ShopItem item, Dictionary<string, int>? packs)
    {
        switch (item.CostType)
        {
            case AutoGen.EShopCostType.None:
                Log.ErrorOnce($"cost type not found, item:{item.ID}");
                return null;
            case AutoGen.EShopCostType.Resource or AutoGen.EShopCostType.Stone or AutoGen.EShopCostType.Free or AutoGen.EShopCostType.NTD:
                return new() { [item.CostType.ToString()] = item.CostValue };
            case AutoGen.EShopCostType.ChestTotal:
                // Widened before multiplying, so that ToPrice can clamp a huge product. Without a
                // chest the cost is an empty table, not null as for an unknown cost type.
                return Chest(packs) is { } counted ? new() { [COST_RESOURCE] = ToPrice((Int128)counted.Total * item.CostValue) } : [];
            case AutoGen.EShopCostType.ChestCost:
                return Chest(packs) is { } priced ? new() { [priced.ShopCostType.ToString()] = priced.ShopCostValue } : [];
            default:
                return null;
        }
    }

    private static AutoGen.ChestConfig? Chest(Dictionary<string, int>? packs) =>
        packs is not null && packs.TryGetValue(PACKS_CHEST, out var chest) ? AutoGen.ChestConfig.Resolve(chest) : null;
}
