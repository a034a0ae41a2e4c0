using AutoGen;

namespace Server.Tests;

/// <summary>How much of everything the player has by what the game knows.</summary>
internal static class Holdings
{
    public static Dictionary<CoreID, int> Now()
    {
        var account = QXClient.Account!;
        var held = account.CardBackpack!.Select(id => CardEntity.Resolve(id.ID)!).ToDictionary(card => new CoreID(Card.Category, card.Template), card => card.Count);
        foreach (var item in account.ItemBackpack!.Select(id => ItemEntity.Resolve(id.ID)!))
            held[new(Item.Category, item.Template)] = item.Count;
        held[new(Resources.Category, KSGlobalDefine.RESOURCE_GOLD_ID)] = account.Gold;
        held[new(Resources.Category, KSGlobalDefine.RESOURCE_STONE_ID)] = account.Diamond;
        return held;
    }
}
