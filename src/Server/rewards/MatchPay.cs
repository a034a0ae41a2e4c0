using System.Text.Json;
using AutoGen;

namespace Quorvex.Server;

/// <summary>How a match ended for one of its players.</summary>
/// <param name="Goals">Those of his side.</param>
/// <param name="TrophyDiff">The winner's gain.</param>
public readonly record struct MatchOutcome(
    int Match, MatchType Type, KSGlobalEnum.RACE_TYPE Race, int Goals, int RivalGoals, int TrophyDiff)
{
    public bool IsWin => Goals > RivalGoals;
}

/// <summary>
/// What matches bring. All of it follows from the account as it was before: the result screen shows the same by the client's
/// older copy.
/// </summary>
public sealed class MatchPay(World world, Player player, long now)
{
    private readonly Rewards rewards = new(world, player);

    /// <summary>The trophies that the winner takes from the loser.</summary>
    public static int TrophyDiff(MatchType type, int winner, int loser)
    {
        if (type is not (MatchType.NormalGame or MatchType.ProtectedNormalGame)) return 0;
        var rules = KSGameConfigDataCenter.GConfig;
        return Math.Max(1, (int)Math.Round(rules.ScoreCoefficient + ((loser - winner) * rules.DiffCoefficient)));
    }

    /// <summary>Pays the player and tells what came out of the running activities.</summary>
    public KSDropResult Pay(MatchOutcome outcome)
    {
        var account = player.Account;
        account.BattleCount++;
        new Bonus(world, player).Remember(outcome);
        if (outcome.Type is not (MatchType.NormalGame or MatchType.NormalGame2v2 or MatchType.ProtectedNormalGame)) return new();
        var found = outcome.IsWin ? PayWin(account, outcome) : new();
        account.StreakWins = outcome.IsWin ? account.StreakWins + 1 : 0;
        CountStreak(account, outcome);
        AddCrowns(account, outcome.Goals * Subscriptions.CrownsEach(account));
        MoveTrophies(account, outcome);
        return found;
    }

    private KSDropResult PayWin(Account account, MatchOutcome outcome)
    {
        var goods = new Goods();
        goods.Add(Goods.GoldID, KSArenaConfigDataCenter.GetResource(account.Trophy, account));
        goods.Add(Goods.GoldID, Subscriptions.TryUse(player, ESubscriptionContent.BattleWin) ?? 0);
        if (KSChestConfigDataCenter.GetCurrentChest(account) is { } chest && rewards.TryKeep(chest) is not null)
            account.ChestIndex = NextInCycle(account.ChestIndex);
        account.BattleRewardValidTimes++;
        account.CareerWins++;
        if (outcome.Goals >= KSGameConfigDataCenter.GConfig.MaxCrownCount) account.FullCrownWins++;
        account.RaceWins = Count(account.RaceWins, outcome.Race, 1);

        var found = Drops(outcome.Type);
        goods.Add(found);
        rewards.Give(goods);
        return new() { Drop2Num = found.All.ToDictionary() };
    }

    /// <summary>Two wins in a row may open a chance for a while; a third one in time is worth a chest.</summary>
    private void CountStreak(Account account, MatchOutcome outcome)
    {
        var rules = KSGameConfigDataCenter.GConfig;
        var isThird = account.Streak2Expire > now;
        account.ArenaStreakWins = outcome.IsWin ? account.ArenaStreakWins + 1 : 0;
        account.Streak2Expire = 0;
        if (!outcome.IsWin || account.StreakChest != 0) return;
        if (isThird)
        {
            account.StreakChest = rules.StreakWinChestStart + KSArenaConfigDataCenter.GetArena(account.Trophy);
            account.StreakChestCount++;
            account.ArenaStreakWins = 0;
        }
        else if (account.ArenaStreakWins >= 2 && account.Trophy >= rules.StreakMinTrophy
            && account.StreakChestCount < rules.StreakWinChestDailyMax && rewards.NewLuck().NextDouble() < rules.StreakWinProb)
        {
            account.Streak2Expire = (int)now + rules.StreakWinTTL;
        }
    }

    private static void AddCrowns(Account account, int crowns)
    {
        if (account.ChestDailyCrownCount >= KSChestConfigDataCenter.CrownChestTaken) return;
        var count = account.ChestDailyCrownCount + crowns;
        account.ChestDailyCrownCount = count >= KSGameConfigDataCenter.GConfig.ChestDailyCrownCountMax ? KSChestConfigDataCenter.CrownChestReady : count;
    }

    private void MoveTrophies(Account account, MatchOutcome outcome)
    {
        var change = KSAccountDataCenter.GetTrophyChange(outcome.Type, outcome.Goals - outcome.RivalGoals, outcome.TrophyDiff, account.Trophy);
        if (change == 0) return;
        account.Trophy += change;
        account.RaceTrophy = Count(account.RaceTrophy, outcome.Race, change);
        account.HighestTrophy = Math.Max(account.HighestTrophy, account.Trophy);
        account.CurrentSeasonHighestTrophy = Math.Max(account.CurrentSeasonHighestTrophy, account.Trophy);
        if (change > 0) new Shelves(world, player, now).OpenArenaPacks();
    }

    private Goods Drops(MatchType type)
    {
        var found = new Goods();
        foreach (var drop in KSDropDataCenter.GetActivityDropInfo((EGameType)type).SelectMany(activity => activity.Drops))
            if (rewards.NewLuck() is var luck && luck.Happens(drop.Probability))
                found.Add(luck.NextItem([.. drop.Drops]), luck.NextItem([.. drop.Numbers]));
        return found;
    }

    private static int NextInCycle(int number)
    {
        var cycle = CoreObjectProxyManager.Instance.getStaticCoreObjects<ChestCycle>().Select(row => row.SerialNumber).ToList();
        return cycle[(Math.Max(0, cycle.IndexOf(number)) + 1) % cycle.Count];
    }

    /// <summary>Changes one of the three numbers that an account keeps by race.</summary>
    private static string Count(string numbers, KSGlobalEnum.RACE_TYPE race, int change)
    {
        var counts = JsonSerializer.Deserialize<int[]>(numbers)!;
        counts[(int)race] = Math.Max(0, counts[(int)race] + change);
        return JsonSerializer.Serialize(counts);
    }
}
