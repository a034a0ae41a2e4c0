namespace Quorvex;

/// <summary>
/// Answers which chest a player gets, and what a chest holds. The operations without an account are about
/// <see cref="Lookups.Account"/>.
/// </summary>
public static partial class KSChestConfigDataCenter
{
    /// <summary>Stands in an account's list of chests where a slot is free.</summary>
    public static readonly CoreID EmptySlot = new(AutoGen.ChestEntity.Category, 0);

    /// <summary>What an account's count of crowns tells beside their number: today's chest is taken, or it waits.</summary>
    public const int CrownChestTaken = 10, CrownChestReady = 100;

    private static readonly SheetTable<Dictionary<(int Type, int Arena), AutoGen.ChestConfig>> Chests = new(() =>
    {
        var chests = new Dictionary<(int, int), AutoGen.ChestConfig>();
        foreach (var chest in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.ChestConfig>())
            chests.TryAdd((chest.Type, chest.Arena), chest);
        return chests;
    });

    /// <summary>How long a chest of this type takes to open in the player's arena; -1 where there is none.</summary>
    public static int GetUnlockSecs(int type) => GetUnlockSecs(type, Lookups.Account);
    public static int GetUnlockSecs(int type, AutoGen.Account? account) => GetArenaChestConfig(type, account)?.UnlockSecs ?? -1;

    /// <summary>The chest of this type in the player's arena.</summary>
    public static AutoGen.ChestConfig? GetArenaChestConfig(int type) => GetArenaChestConfig(type, Lookups.Account);
    public static AutoGen.ChestConfig? GetArenaChestConfig(int type, AutoGen.Account? account) =>
        Chests.Value.GetValueOrDefault((type, KSArenaConfigDataCenter.GetArena(account?.Trophy ?? 0)));

    /// <summary>The chest that players with so many trophies get for a reward, which names that of the first arena.</summary>
    public static AutoGen.ChestConfig? GetArenaReward(int first, int trophy) =>
        AutoGen.ChestConfig.Resolve(first + KSArenaConfigDataCenter.GetArena(trophy) - 1);

    /// <summary>The chest that the next victory gives; none while all slots are taken.</summary>
    public static AutoGen.ChestConfig? GetCurrentChest() => GetCurrentChest(Lookups.Account);
    public static AutoGen.ChestConfig? GetCurrentChest(AutoGen.Account? account)
    {
        if (account is null || !CheckChestList(account)) return null;
        if (GetChestCycle(account.ChestIndex) is not { } cycle) return null;
        if (CoreObjectProxyManager.Instance.getDefaultCoreObject<AutoGen.GameConfig>() is not { } config)
        {
            Log.ErrorOnce("game config not found");
            return null;
        }
        return GetArenaChestConfig(TypeFor(cycle.Type, account.Trophy, config), account);
    }

    /// <summary>Whether the player has room for another chest.</summary>
    public static bool CheckChestList() => CheckChestList(Lookups.Account);
    public static bool CheckChestList(AutoGen.Account? account)
    {
        if (account is null || CoreObjectProxyManager.Instance.getDefaultCoreObject<AutoGen.GameConfig>() is not { } config) return false;
        var chests = account.ChestList ?? [];
        return chests.Length < config.MaxChestCount || Array.IndexOf(chests, EmptySlot) >= 0;
    }

    /// <summary>The diamonds for opening a chest so many seconds early; -1 where diamonds buy no time.</summary>
    public static int GetSpeedUpCost(int seconds) =>
        KSGameConfigDataCenter.GConfig.ChestSpeedUpDiamond is > 0 and var each ? (seconds / each) + (seconds % each > 0 ? 1 : 0) : -1;

    /// <summary>The moment in UTC that the server tells in seconds since 1970.</summary>
    public static DateTime ConvertTimestamp(long timestamp) => DateTime.UnixEpoch.AddSeconds(timestamp);

    /// <summary>
    /// Puts the player's own records in place of the cards and items that the server says came out of a chest. The first number
    /// of each list is a count and stays.
    /// </summary>
    public static List<List<int>> ConvertInfo(IReadOnlyList<CoreID> backpack, List<List<int>> info)
    {
        foreach (var list in info)
            for (var i = 1; i < list.Count; i++)
                if (FindHeld(backpack, list[i]) is { } held) list[i] = held.ID;
                else Log.Error($"[KSChestConfigDataCenter::_ConvertInfo] failed to find info, id:{list[i]}");
        return info;
    }

    private static AutoGen.ChestCycle? GetChestCycle(int number)
    {
        if (number == 0)
            foreach (var first in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.ChestCycle>())
                return first;
        var cycle = AutoGen.ChestCycle.Resolve(number);
        if (cycle is null) Log.ErrorOnce($"chest cycle not found, id:{number}");
        return cycle;
    }

    /// <summary>Some types come only to players with enough trophies; others get another type in their place.</summary>
    private static int TypeFor(int type, int trophy, AutoGen.GameConfig config)
    {
        foreach (var limit in RecordTexts.Json(config, config.ChestTrophyLimit).Members())
            if (RecordTexts.TryNumber(limit.Name, out var limited) && limited == type && trophy < limit.Value.NumberAt(0))
                return limit.Value.NumberAt(1);
        return type;
    }

    private static CoreID? FindHeld(IReadOnlyList<CoreID> backpack, int template)
    {
        foreach (var id in backpack)
            if (CoreObjectProxyManager.Instance.getCoreObject(id)?.getAttribute(nameof(AutoGen.ItemEntity.Template)).ToInt32() == template)
                return id;
        return null;
    }
}
