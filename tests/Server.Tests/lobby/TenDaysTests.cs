using AutoGen;

namespace Server.Tests;

public sealed class TenDaysTests
{
    private const int Days = 10, Trophies = 3500;

    /// <summary>He takes all he can get every day, and tries each of it twice. On the fifth day a season ends.</summary>
    [Fact]
    public void Days_bring_new_things_and_nothing_pays_twice()
    {
        using var server = new RunningServer(150);
        using var client = new Client(server);
        server.Now = RecordTexts.Date(Season, Season.EndDate)!.Value.AddDays(-4.5);
        client.LogIn();
        client.Rewrite(static account => (account.Trophy, account.HighestTrophy, account.CurrentSeasonHighestTrophy) = (Trophies, Trophies, Trophies));
        client.Succeed(QXClient.GetPlayerUpdateInfo());
        var (season, tickets) = (client.Account.CurrentSeason![0], new Dictionary<int, int>());
        var (dailies, leagues, seasons) = (new HashSet<string>(), new HashSet<int>(), new List<string>());
        for (var day = 0; day <= Days; day++)
        {
            client.Succeed(QXClient.GetPlayerUpdateInfo());
            var today = Tasks(EAchievementType.Daily).ToList();
            Assert.All(today, static task => Assert.Equal((false, Quorvex.Server.Days.Tomorrow(Lookups.UnixNow)), (task is { Done: true, HasReward: false }, task.Refresh)));
            dailies.Add(string.Join(' ', today.Select(static task => task.Template).Order()));

            Assert.Equal(ErrorCode.SUCCEED, client.Wait(QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen)));
            foreach (var task in Tasks(EAchievementType.Daily).Concat(Tasks(EAchievementType.Newbie)).Where(static task => task.HasReward).ToList())
            {
                client.Succeed(QXClient.AchievementReceiveReward(task.SerialNumber));
                Assert.Equal(ErrorCode.ERROR_ACHIEVEMENT_REWARD_NOT_FOUND, client.Wait(QXClient.AchievementReceiveReward(task.SerialNumber)));
            }
            TakeTickets(client, tickets, expected: Math.Min(3 + day, KSGameConfigDataCenter.GConfig.RecommendMax));

            var open = QXClient.QueryRecommendedLeague();
            client.Succeed(open);
            Assert.Equal([false, true], open.data!.Select(static league => league.View.HasBegan).Order());
            Assert.All(open.data!, league => Assert.True(leagues.Add(league.View.LeagueID)));

            if (client.Account.CurrentSeason![0] != season)
            {
                season = client.Account.CurrentSeason[0];
                seasons.Add($"day {day}: {client.Account.PreviousSeasonTrophy}");
                foreach (var kind in Enum.GetValues<ESeasonRewardType>())
                    Assert.Equal((ErrorCode.SUCCEED, true), (client.Wait(QXClient.SeasonReward(kind, 0)), client.Wait(QXClient.SeasonReward(kind, 0)) != ErrorCode.SUCCEED));
                client.Succeed(QXClient.GetLeaderboard(ELeaderboardType.PersonalPrevious, ELeaderboardLocation.Global));
                var past = QXClient.GetCachedLeaderboard(ELeaderboardType.PersonalPrevious, ELeaderboardLocation.Global)!.Previous;
                Assert.Equal(Trophies, past[client.Account.PreviousSeasonRank - 1].trophy);
                Assert.Equal(client.Account.ID.ID, past[client.Account.PreviousSeasonRank - 1].accID);
            }
            server.Time.Offset += TimeSpan.FromDays(1);
        }
        Assert.Equal([$"day 5: {Trophies}"], seasons);
        Assert.InRange(dailies.Count, Days - 2, Days + 1);
    }

    private static Season Season => KSAccountDataCenter.GetCurrentSeason()!;

    private static IEnumerable<AchievementEntity> Tasks(EAchievementType type) =>
        QXClient.Account!.Achievements!.Select(static id => AchievementEntity.Resolve(id.ID)!).Where(task => Achievement.Resolve(task.Template)!.Type == type);

    /// <summary>Each friend pays for ten crowns and for his arenas, and never again.</summary>
    private static void TakeTickets(Client client, Dictionary<int, int> paid, int expected)
    {
        var list = QXClient.RecommendsGet(0, 30);
        client.Succeed(list);
        Assert.Equal(expected, list.data!.Count);
        var status = QXClient.RecommendStatusQuery([.. list.data.Select(static one => one.View.PlayerID)]);
        client.Succeed(status);
        var before = client.Account.Tickets;
        client.Succeed(QXClient.RecommendReceive(0));
        client.Succeed(QXClient.RecommendReceive(0));
        foreach (var (friend, info) in status.data!)
            paid[friend] = paid.GetValueOrDefault(friend) + Math.Max(0, info.Reward);
        Assert.Equal(paid.Values.Sum(), client.Account.Tickets);
        Assert.Equal(status.data.Values.Sum(static info => Math.Max(0, info.Reward)), client.Account.Tickets - before);
        Assert.All(paid.Values, static tickets => Assert.InRange(tickets, 0, 60));
    }
}
