/*
 * Checks that guild chests lead to rewards, and that arenas let members ask for and give cards.
 * Chests of the type Reward go through CheckReward, others only need a ReferenceID. The length of
 * the Config's request limit then sets how many counts CheckRequests wants from each arena;
 * without a limit that check is left out.
 */
namespace Quorvex.Content;

/// <summary>The guild chest, and the gifts that members ask for.</summary>
internal sealed class GuildRules(RowReader rows)
{
    public void Check()
    {
        foreach (var chest in rows.All<AutoGen.GuildChest>())
            if (chest.Type == AutoGen.EGuildChestType.Reward) CheckReward(chest);
            else if (chest.ReferenceID is not [_, ..]) rows.Mistake(chest, nameof(chest.ReferenceID), "name the rewards of its levels");
        if (rows.Config is { GuildDonateRequestLimit.Length: > 0 } config) CheckRequests(RecordTexts.Numbers(config, config.GuildDonateRequestLimit).Count);
    }

    private void CheckReward(AutoGen.GuildChest reward)
    {
        if (reward.Max < 1) rows.Mistake(reward, nameof(reward.Max), "say how many crowns fill this level");
        if (reward.RewardID is not [var first, ..])
        {
            rows.Mistake(reward, nameof(reward.RewardID), "name the chest of arena 1 that this level brings");
            return;
        }
        // The numbers follow from the chest of arena 1: if that is 201, arena 3 needs 203 and
        // arena 0 needs 200.
        foreach (var arena in rows.Arenas)
            if (rows.Find<AutoGen.ChestConfig>(first.ID + arena.Arena - 1)?.Arena != arena.Arena)
                rows.Mistake(reward, nameof(reward.RewardID), $"ChestConfig {first.ID + arena.Arena - 1} should be the chest for arena {arena.Arena}");
    }

    /// <summary>A request for no copies would be full at once.</summary>
    private void CheckRequests(int rarities)
    {
        // Only the first counts, one for each rarity, are looked at. For three rarities 5, 2 is
        // too short and 5, 0, 1 has a zero, but 5, 2, 1, 0 passes.
        foreach (var arena in rows.Arenas)
            foreach (var (field, text) in (ReadOnlySpan<(string, string)>)[(nameof(arena.DonateRequest), arena.DonateRequest), (nameof(arena.Donate), arena.Donate)])
                if (RecordTexts.Numbers(arena, text) is var counts && (counts.Count < rarities || counts.Take(rarities).Any(count => count < 1)))
                    rows.Mistake(arena, field, $"members ask for cards of {rarities} rarities: write at least 1 for each");
    }
}
