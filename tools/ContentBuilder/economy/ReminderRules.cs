using AutoGen;

namespace Quorvex.Content;

/// <summary>Whatever players can be reminded of has a text. Without one they would not hear of it, and nobody would notice.</summary>
internal sealed class ReminderRules(RowReader rows)
{
    public void Check()
    {
        var told = rows.All<Notification>().ToLookup(row => row.Type);
        foreach (var row in told.SelectMany(same => same))
            if (row is not { TitleID: [_, ..], DescriptionID: [_, ..] })
                rows.Mistake(row, nameof(row.TitleID), "a reminder needs TitleID and DescriptionID");
        for (var type = ENotificationType.UnlockChest; type < ENotificationType.Recommend; type++)
            if (!told.Contains(type))
                rows.ConfigMistake(nameof(GameConfig.ChestNotificationLimit), $"there is no Notification of the type {type}");
        foreach (var shop in rows.All<ShopConfig>())
            if (shop.Type is >= EShopType.Banner1 and <= EShopType.Banner20 &&
                ENotificationType.Banner1 + (shop.Type - EShopType.Banner1) is var type && !told.Contains(type))
                rows.Mistake(shop, nameof(shop.Type), $"a banner needs a Notification of the type {type}, which tells that it ends soon");
    }
}
