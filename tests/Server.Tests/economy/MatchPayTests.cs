using Quorvex.Server;
using static Server.Tests.SmallSheet;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

public sealed class MatchPayTests
{
    [Theory]
    [InlineData(MatchType.NormalGame, 100, 100, 30)]
    [InlineData(MatchType.NormalGame, 100, 200, 40)]
    [InlineData(MatchType.ProtectedNormalGame, 900, 100, 1)]
    [InlineData(MatchType.NormalGame2v2, 100, 100, 0)]
    public void The_stronger_the_loser_the_more_trophies(MatchType type, int winner, int loser, int expected)
    {
        using var till = new Till();
        Assert.Equal(expected, MatchPay.TrophyDiff(type, winner, loser));
    }

    [Theory]
    [InlineData(MatchType.NormalGame, 2, 1, 60, "Gold+10 Trophy+30 Crowns+2 Chests+1 Streak+1")]
    [InlineData(MatchType.NormalGame, 1, 2, 60, "Trophy-30 Crowns+1")]
    [InlineData(MatchType.NormalGame, 1, 2, 20, "Trophy-20 Crowns+1")]
    [InlineData(MatchType.ProtectedNormalGame, 0, 1, 60, "")]
    [InlineData(MatchType.NormalGame, 1, 1, 60, "Crowns+1")]
    [InlineData(MatchType.NormalGame2v2, 3, 0, 160, "Gold+15 Crowns+3 Chests+1 Streak+1")]
    [InlineData(MatchType.FixedCardLevelGame, 3, 0, 60, "")]
    public void Matches_pay(MatchType type, int goals, int rivalGoals, int trophies, string expected)
    {
        using var till = new Till();
        till.Account.Trophy = trophies;
        var before = Purse(till);
        Pay(till, type, goals, rivalGoals);
        Assert.Equal(expected, string.Join(' ', Purse(till).Zip(before).Where(pair => pair.First != pair.Second)
            .Select(pair => $"{pair.First.Name}{pair.First.Count - pair.Second.Count:+0;-0}")));
    }

    [Fact]
    public void Wins_pay_gold_a_few_times_a_day_and_chests_while_there_is_room()
    {
        using var till = new Till();
        var cycle = new List<int>();
        for (var match = 0; match < 6; match++)
        {
            Pay(till, MatchType.NormalGame2v2, 1, 0);
            cycle.Add(till.Account.ChestIndex);
        }
        Assert.Equal(1020, till.Account.Gold);
        Assert.Equal([602, 601, 602, 601, 601, 601], cycle);
        Assert.Equal(6, till.Account.ChestDailyCrownCount);
        for (var match = 0; match < 3; match++)
            Pay(till, MatchType.NormalGame2v2, 1, 0);
        Assert.Equal(100, till.Account.ChestDailyCrownCount);
    }

    [Fact]
    public void A_third_win_in_time_is_worth_a_chest()
    {
        using var till = new Till();
        Pay(till, MatchType.NormalGame2v2, 1, 0);
        Pay(till, MatchType.NormalGame2v2, 1, 0);
        Assert.Equal(Till.Now + 3600, till.Account.Streak2Expire);
        Pay(till, MatchType.NormalGame2v2, 1, 0);
        Assert.Equal((0, Streak), (till.Account.Streak2Expire, till.Account.StreakChest));
        till.Account.StreakChest = 0;

        // One that comes too late, or not at all, is not.
        Pay(till, MatchType.NormalGame2v2, 1, 0);
        Pay(till, MatchType.NormalGame2v2, 1, 0);
        Till.SetTime("2027-01-15 13:00:00");
        Pay(till, MatchType.NormalGame2v2, 1, 0);
        Assert.Equal(0, till.Account.StreakChest);
        Pay(till, MatchType.NormalGame2v2, 0, 1);
        Assert.Equal((0, 0), (till.Account.Streak2Expire, till.Account.StreakChest));
    }

    private static void Pay(Till till, MatchType type, int goals, int rivalGoals)
    {
        new MatchPay(till.World, till.Player, Till.Now).Pay(new(1, type, 0, goals, rivalGoals, MatchPay.TrophyDiff(type, 1, 1)));
        till.World.Changes.Keep();
    }

    private static (string Name, int Count)[] Purse(Till till) =>
    [
        ("Gold", till.Account.Gold), ("Trophy", till.Account.Trophy), ("Crowns", till.Account.ChestDailyCrownCount),
        ("Chests", till.Player.Held<AutoGen.ChestEntity>(till.Account.ChestList).Count()), ("Streak", till.Account.StreakWins),
    ];
}
