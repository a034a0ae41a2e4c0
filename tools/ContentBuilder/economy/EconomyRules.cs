namespace Quorvex.Content;

/// <summary>What must hold between arenas, chests, shop, gifts and seasons, which find each other by numbers and dates.</summary>
internal static class EconomyRules
{
    public static void Check(RecordSet records, List<BundleContent> bundles, MistakeList mistakes)
    {
        var rows = new RowReader(records, mistakes);
        if (rows.Arenas.Count == 0) return; // a set for battles alone
        new ArenaRules(rows).Check();
        new KSChestTools(rows).Check();
        new ShopRules(rows).Check();
        new GiftRules(rows).Check();
        new GuildRules(rows).Check();
        new CommunityRules(rows, bundles).Check();
        new ReminderRules(rows).Check();
        new PictureRules(rows, bundles).Check();
    }
}
