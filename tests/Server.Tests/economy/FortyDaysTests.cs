using AutoGen;
using Quorvex.Server;

namespace Server.Tests;

public sealed class FortyDaysTests
{
    /// <summary>A subscriber who comes at all hours and misses one day: each day brings what it has to, and nothing twice.</summary>
    [Fact]
    public void Every_day_brings_its_own()
    {
        using var till = new Till();
        till.Account.Trophy = till.Account.HighestTrophy = till.Account.CurrentSeasonHighestTrophy = 250;
        Subscriptions.Extend(till.Account, 30, Till.Now);
        var start = new DateTime(2027, 1, 15);
        var days = new Dictionary<string, string>();
        var shelves = new HashSet<string>();
        for (var day = 0; day <= 40; day++)
        {
            if (day == 20) continue;
            Till.SetTime($"{start.AddDays(day).AddHours(day * 7 % 24):yyyy-MM-dd HH:mm:ss}");
            var diamonds = till.Account.Diamond;
            till.Ask(net => Up.NetGetChestInfo.Send(net));
            diamonds = till.Account.Diamond - diamonds;
            Assert.Equal(day < 3 ? "425 0" : "425 840", SignIn(till, isNewbie: true).Replace("228", "425", StringComparison.Ordinal));
            Assert.Equal("425 0", SignIn(till, isNewbie: false));
            Assert.Equal("425 840", SignIn(till, isNewbie: false));
            Assert.Equal(day == 0 ? 0 : 2, Enumerable.Range(0, 4).Count(_ => OpensFreeChest(till)));
            shelves.Add(till.Account.ShopCards);

            var stalls = new Shops(till.World, till.Player, Till.Now).Stalls(EShopType.All);
            Assert.All(stalls, stall => Assert.InRange(stall.Refresh, Till.Now + 1, Till.Now + (3 * 86400)));
            days.Add($"{start.AddDays(day):MM-dd}", $"gift {till.Account.LoginRewardCount}, {till.Account.Trophy} trophies, {diamonds} diamonds, "
                + string.Join(' ', stalls.Select(stall => stall.Type).Except([EShopType.Card, EShopType.Material, EShopType.ChestOffer, EShopType.OneGrid, EShopType.ThreeGrid])));
        }
        Assert.Equal(40, shelves.Count);
        Assert.Equal("gift 2, 250 trophies, 10 diamonds, ArenaPack", days["01-16"]);
        Assert.Equal("gift 4, 250 trophies, 110 diamonds, ", days["01-18"]);
        Assert.Equal("gift 17, 250 trophies, 10 diamonds, ", days["01-31"]);
        Assert.Equal("gift 1, 150 trophies, 10 diamonds, Banner1", days["02-01"]);
        Assert.Equal("gift 4, 150 trophies, 10 diamonds, ", days["02-05"]);
        Assert.Equal("gift 13, 150 trophies, 0 diamonds, Banner1", days["02-14"]);
        Assert.Equal("gift 14, 150 trophies, 0 diamonds, ", days["02-15"]);
        Assert.Equal((250, SmallSheet.Won + 2, 3),
            (till.Account.PreviousSeasonTrophy, till.Account.SeasonReward![0].ID, till.Account.SeasonChooseReward!.Length));
    }

    [Theory]
    [InlineData(50, 50, 0)]
    [InlineData(120, 120, SmallSheet.Won + 1)]
    [InlineData(250, 150, SmallSheet.Won + 2)]
    public void A_season_ends_with_the_box_of_the_arena(int trophies, int left, int box)
    {
        using var till = new Till();
        till.Account.Trophy = trophies;
        Till.SetTime("2027-02-01 09:00:00");
        till.Ask(net => Up.NetGetChestInfo.Send(net));
        Assert.Equal((left, box), (till.Account.Trophy, till.Account.SeasonReward is [var chest, ..] ? chest.ID : 0));
    }

    private static string SignIn(Till till, bool isNewbie) => till.Ask(net => Up.NetGetLoginReward.Send(net, isNewbie)).Split(':')[0];

    private static bool OpensFreeChest(Till till) =>
        till.Ask(net => Up.NetUnlockChest.Send(net, 0, EChestUnlockMode.DailyFreeOpen)).StartsWith("228 0", StringComparison.Ordinal);
}
