using AutoGen;
using static Quorvex.Game.UIOpenChest;

namespace Quorvex.Game;

/// <summary>
/// What was won, in the order in which it is shown: gold, diamonds, shards, materials, cards. Chests are counted at once, as the
/// next answer changes what the player has.
/// </summary>
public static class RewardList
{
    /// <summary>Of a chest, whose answer names what the player has now.</summary>
    public static List<UIReward.Data> Of(in SOpenChestResult result) =>
    [
        .. Money(result.ChestID, result.Resource, result.Stone),
        .. Goods(result.ChestID, ChestType.SCRAP, result.ChipInfo, Held),
        .. Goods(result.ChestID, ChestType.MATERIAL, result.MaterialInfo, Held),
        .. Goods(result.ChestID, ChestType.CARD, result.CardInfo, Held),
    ];

    /// <summary>Of a turn of the wheel, which names cards and items themselves.</summary>
    public static List<UIReward.Data> Of(KSFortuneWheelResult result) =>
    [
        .. Money(result.ChestID, result.Resource, result.Stone),
        .. Goods(result.ChestID, ChestType.SCRAP, result.ChipInfo, Named),
        .. Goods(result.ChestID, ChestType.MATERIAL, result.MaterialInfo, Named),
        .. Goods(result.ChestID, ChestType.CARD, result.CardInfo, Named),
    ];

    private static IEnumerable<UIReward.Data> Money(int chest, int gold, int diamonds)
    {
        var account = QXClient.Account;
        if (gold > 0)
            yield return new(chest, ChestType.RESOURCE, 0, gold) { What = new(Resources.Category, KSGlobalDefine.RESOURCE_GOLD_ID), After = account?.Gold ?? gold };
        if (diamonds > 0)
            yield return new(chest, ChestType.STONE, 0, diamonds) { What = new(Resources.Category, KSGlobalDefine.RESOURCE_STONE_ID), After = account?.Diamond ?? diamonds };
    }

    private static IEnumerable<UIReward.Data> Goods(int chest, ChestType kind, List<List<int>> info, Func<UIReward.Data, UIReward.Data> find)
    {
        foreach (var entry in info)
            if (entry is [var count, var id, ..])
                yield return find(new(chest, kind, id, count));
    }

    private static UIReward.Data Named(UIReward.Data reward) =>
        reward with { What = new(reward.ResourceType == ChestType.CARD ? Card.Category : Item.Category, reward.ID) };

    private static UIReward.Data Held(UIReward.Data reward)
    {
        if (reward.ResourceType == ChestType.CARD)
        {
            if (CardEntity.Resolve(reward.ID) is not { } card)
                return reward;
            return reward with
            {
                What = new(Card.Category, card.Template),
                After = card.Count,
                IsNew = IsNew(card.ID),
                Level = card.Lv,
                Goal = Card.Resolve(card.Template)?.LookupNextNum(card.Lv)?.Number ?? 0,
            };
        }
        if (ItemEntity.Resolve(reward.ID) is not { } item)
            return reward;
        return reward with
        {
            What = new(Item.Category, item.Template),
            After = item.Count,
            IsNew = IsNew(item.ID),
            Goal = reward.ResourceType == ChestType.SCRAP ? Math.Max(1, Item.Resolve(item.Template)?.SynthesisCount ?? 0) : 0,
        };
    }

    private static bool IsNew(CoreID held) => KSNewType.Instance is { } before && !before.HasItem(held);
}
