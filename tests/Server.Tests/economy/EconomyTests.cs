using AutoGen;
using Quorvex.Server;
using MatchType = Quorvex.MatchType;
using static Server.Tests.SmallSheet;

namespace Server.Tests;

/// <summary>A state, a request, and what comes of it: the answers with their codes, and all that has changed.</summary>
public sealed class EconomyTests
{
    private const string Later = "2027-01-15 13:00:00", Tomorrow = "2027-01-16 09:00:00";

    private static readonly (string Name, Action<Till> State, Action<NetworkDefinition> Request, string Expected)[] Cases =
    [
        // Chests in slots
        ("a countdown starts", Chest(), Unlock(EChestUnlockMode.StartCountdown), "225 0: UnlockDate=now+7200"),
        ("of a chest that nobody has", None, Unlock(EChestUnlockMode.StartCountdown), "225 401: "),
        ("that runs already", Chest(10), Unlock(EChestUnlockMode.StartCountdown), "225 402: "),
        ("beside another one", Chest() + Chest(10), Unlock(EChestUnlockMode.StartCountdown), "225 403: "),
        ("that is over", Chest(-1), Unlock(EChestUnlockMode.StartCountdown), "225 409: "),
        ("a finished chest opens", Chest(-1), Unlock(EChestUnlockMode.NormalOpen), "228 0: -ChestEntity ChestList Gold+20"),
        ("a locked one does not", Chest(1), Unlock(EChestUnlockMode.NormalOpen), "225 404: "),
        ("diamonds open it", Chest(601), Unlock(EChestUnlockMode.PayToOpen), "228 0: -ChestEntity ChestList Diamond-2 Gold+20"),
        ("also before the countdown", Chest(), Unlock(EChestUnlockMode.PayToOpen), "228 0: -ChestEntity ChestList Diamond-12 Gold+20"),
        ("but not on credit", Chest() + Has(diamonds: 11), Unlock(EChestUnlockMode.PayToOpen), "225 405: "),
        ("nor in a way that does not exist", Chest(), Unlock((EChestUnlockMode)9), "225 406: "),
        ("subscribers wait less", Chest(3601) + Subscribed, Unlock(EChestUnlockMode.SubscriptionSpeedUp), "225 0: SubscriptionChestSpeedUp-1 UnlockDate=now+1"),
        ("or not at all", Chest(3600) + Subscribed, Unlock(EChestUnlockMode.SubscriptionSpeedUp), "228 0: -ChestEntity ChestList Gold+20 SubscriptionChestSpeedUp-1"),
        ("others do not", Chest(3600), Unlock(EChestUnlockMode.SubscriptionSpeedUp), "225 406: "),
        ("a video shortens the wait", Chest(700), SpeedUp(EChestSpeedUpMode.WATCHING_AD), "274 0: ADUnlockTimes+1 UnlockDate=now+100"),
        ("so often", Chest(700) + Watched, SpeedUp(EChestSpeedUpMode.WATCHING_AD), "274 415: "),
        ("nothing else does", Chest(700), SpeedUp(EChestSpeedUpMode.Normal), "274 414: "),

        // Chests that come by themselves
        ("a free chest takes its time", None, Unlock(EChestUnlockMode.DailyFreeOpen), "225 410: "),
        ("and comes", At(Later), Unlock(EChestUnlockMode.DailyFreeOpen), "228 0: ChestDailyFreeStartDate=now+0 Gold+10"),
        ("two at most wait", At(Tomorrow), Unlock(EChestUnlockMode.DailyFreeOpen), "228 0: ChestDailyFreeStartDate=now-3600 Gold+10"),
        ("subscribers find diamonds in it", At(Later) + Subscribed, Unlock(EChestUnlockMode.DailyFreeOpen),
            "228 0: ChestDailyFreeStartDate=now+0 Diamond+5 Gold+10 SubscriptionFreeChest-1"),
        ("crowns are collected", Crowns(8), Unlock(EChestUnlockMode.DailyCrownOpen), "225 411: "),
        ("for a chest", Crowns(100), Unlock(EChestUnlockMode.DailyCrownOpen), "228 0: ChestDailyCrownCount-90 ChestDailyCrownRefreshDate=now+43200 Gold+30"),
        ("a day", Crowns(10), Unlock(EChestUnlockMode.DailyCrownOpen), "225 410: "),
        ("a streak is rewarded", Edit(account => account.StreakChest = Streak), net => Up.NetOpenStreakWinChest.Send(net, 7), "228 0, 268 0: Gold+40 StreakChest-1030"),
        ("if there was one", None, net => Up.NetOpenStreakWinChest.Send(net, Streak), "268 401: "),
        ("a lesson gives a chest", None, Learn(Lesson), "250 0: ChestList TutorialRecord=1040 +ChestEntity ADUnlockTimes+0 Template+1040 UnlockDate=now+0"),
        ("once", Edit(account => account.TutorialRecord = "5,1040"), Learn(Lesson), "250 413: "),
        ("where there is room", Chest() + Chest() + Chest() + Chest(), Learn(Lesson), "250 412: "),
        ("other chests are no lessons", None, Learn(Won), "250 401: "),

        // Gifts
        ("a newcomer's gift", None, SignIn(true), "425 0: Gold+100 LoginRewardCount_newbie+1 LoginRewardReceived_newbie=True"),
        ("a chest of the own arena", Edit(account => (account.LoginRewardCount_newbie, account.Trophy) = (1, 100)), SignIn(true),
            "228 0: Gold+20 LoginRewardCount_newbie+1 LoginRewardReceived_newbie=True"),
        ("one a day", Edit(account => account.LoginRewardReceived_newbie = true), SignIn(true), "425 840: "),
        ("for some days", Edit(account => account.LoginRewardCount_newbie = 3), SignIn(true), "425 840: "),
        ("and one for all", None, SignIn(false), "425 0: ItemBackpack LoginRewardCount+1 LoginRewardReceived=True +ItemEntity Count+1 Template+501"),
        ("a season's reward", SeasonEnded, Season(ESeasonRewardType.Fixed, 0), "228 0, 272 0: Gold+20 SeasonReward"),
        ("and a choice", SeasonEnded, Season(ESeasonRewardType.Choose, 2), "228 0, 272 0: Gold+20 SeasonChooseReward"),
        ("of what there is", SeasonEnded, Season(ESeasonRewardType.Choose, 3), "272 401: "),
        ("for those who were there", None, Season(ESeasonRewardType.Fixed, 0), "272 401: "),
        ("the wheel turns", Edit(account => account.Tickets = 105), Turn(EFortuneWheelType.Multiple), "555 0: Gold+1000 Tickets-100"),
        ("for tickets", Edit(account => account.Tickets = 9), Turn(EFortuneWheelType.Single), "555 813: "),
        ("where there is one", Edit(account => account.Trophy = 100), Turn(EFortuneWheelType.Single), "555 811: "),
        ("a friend who has won too few crowns", Friend(9), Tickets, "261 0: "),
        ("ten bring tickets", Friend(10), Tickets, "261 0: Tickets+20 Level+20"),
        ("once", Friend(10) + Had(Tickets), Tickets, "261 0: "),
        ("a league pays for points", League(goals: 1), Prize, "479 0: Gold+50 LeagueID+1002 LeagueRewardAmount+50 LeagueSubGroup-1"),
        ("and only for them", League(goals: 0), Prize, "479 0: LeagueID+1002 LeagueRewardAmount+0 LeagueSubGroup-1"),
        ("a video after a victory", Victory, net => Up.NetFinishRewardedVideoAd.Send(net, ESaveForAdsType.ESFAT_WIN), "228 0, 564 0: Gold+100 RewardedVideoAdCount_win+1"),
        ("only then", None, net => Up.NetFinishRewardedVideoAd.Send(net, ESaveForAdsType.ESFAT_WIN), "564 850: "),

        // The shop
        ("gold for diamonds", None, Buy(EShopType.Resource, 801), "241 0: Diamond-60 Gold+1000"),
        ("too dear", Has(diamonds: 59), Buy(EShopType.Resource, 801), "241 604: "),
        ("a price that wraps around", None, Buy(EShopType.Resource, 801, 10000), "241 604: "),
        ("less than nothing", None, Buy(EShopType.Resource, 801, -1), "241 -6: "),
        ("not in this stall", None, Buy(EShopType.Resource, 803), "241 603: "),
        ("a closed stall", None, Buy(EShopType.ArenaPack, 806), "241 600: "),
        ("not for diamonds", None, Buy(EShopType.Stone, 802), "241 609: "),
        ("a chest of the own arena", None, Buy(EShopType.Chest, 803), "228 0, 241 0: Diamond-5 Gold+20"),
        ("an offer", None, Buy(EShopType.OneGrid, 808), "241 0: Diamond-10 Gold+100 ShopTimesInfo={\"1\":[1,1799971200,1800144000],\"2\":[0,1799971200,1800057600]}"),
        ("is limited", None, Buy(EShopType.OneGrid, 808, 3), "241 608: "),
        ("a gift of the day", None, Buy(EShopType.ThreeGrid, 809), "241 0: Gold+50 ShopTimesInfo={\"1\":[0,1799971200,1800144000],\"2\":[1,1799971200,1800057600]}"),
        ("a chest on offer", None, Buy(EShopType.ChestOffer, 807), "228 0, 241 0: Diamond-5 Gold+20 ShopChestOffer={\"807\":true}"),
        ("is one", Edit(account => account.ShopChestOffer = """{"807":true}"""), Buy(EShopType.ChestOffer, 807), "241 608: "),
        ("parts of a limited card that is made", At("2027-02-01 09:00:00") + Owns(Limited), Buy(EShopType.Banner1, 811), "241 600: "),
        ("cards get dearer", Shelf("""{"11":1}"""), Buy(EShopType.Card, 11, 3), "241 0: CardBackpack Gold-180 ShopCards={\"11\":4} +CardEntity Count+3 Lv+1 Template+11"),
        ("and run out", Shelf("""{"11":1}"""), Buy(EShopType.Card, 11, 4), "241 608: "),
        ("of those on the shelf", Shelf("""{"11":1}"""), Buy(EShopType.Card, 12), "241 603: "),
        ("missing gold", None, net => Up.NetShopBuyResource.Send(net, 25), "247 0: Diamond-3 Gold+25"),
        ("a lot of it", None, net => Up.NetShopBuyResource.Send(net, 1000000000), "247 604: "),
        ("a gift of gold", None, net => Up.NetShopBuyResource.Send(net, -25), "247 -6: "),
    ];

    public static TheoryData<string> Names => [.. Cases.Select((test, number) => $"{number + 1} {test.Name}")];

    [Theory, MemberData(nameof(Names))]
    public void Requests(string name)
    {
        using var till = new Till();
        var test = Cases[int.Parse(name.Split(' ')[0]) - 1];
        test.State(till);
        // What is due by then comes with another request.
        till.Ask(net => Up.NetGetChestInfo.Send(net));
        Assert.Equal(test.Expected, till.Ask(test.Request));
    }

    private static Action<Till> None => _ => { };
    private static Action<Till> Subscribed => till => Subscriptions.Extend(till.Account, 30, Till.Now);
    private static Action<Till> At(string time) => _ => Till.SetTime(time);
    private static Action<Till> Edit(Action<Account> change) => till => change(till.Account);
    private static Action<Till> Has(int diamonds) => Edit(account => account.Diamond = diamonds);
    private static Action<Till> Owns(int card) => till => new Rewards(till.World, till.Player).Give(new(Card.Category, card), 1);
    private static Action<Till> Crowns(int count) => Edit(account => account.ChestDailyCrownCount = count);
    private static Action<Till> Shelf(string cards) => Edit(account => account.ShopCards = cards);
    private static Action<Till> Watched => till => till.Player.Held<ChestEntity>(till.Account.ChestList).First().ADUnlockTimes = 1;
    private static Action<Till> SeasonEnded => till => (till.Account.SeasonReward, till.Account.SeasonChooseReward) =
        ([new("ChestConfig", Won)], [new("ChestConfig", Won), new("ChestConfig", Won + 1), new("ChestConfig", Won + 2)]);
    private static Action<Till> Victory => till => new Bonus(till.World, till.Player).Remember(new(5, MatchType.NormalGame, 0, 1, 0, 30));

    /// <summary>Somebody who came by the player's invitation and has won so many crowns.</summary>
    private static Action<Till> Friend(int crowns) => till =>
    {
        var friend = new Referrals(till.World, till.World.NewPlayer());
        friend.Join(till.Player.ID);
        friend.Score(crowns);
        till.World.Changes.Keep();
    };

    /// <summary>The player was the only one in a league of an hour.</summary>
    private static Action<Till> League(int goals) => till =>
    {
        till.Account.HighestTrophy = KSGameConfigDataCenter.GConfig.EnableLeague;
        var league = new Leagues(till.World).Found(new() { Title = "Cup", Groups = ["Owls"], Start = Till.Now, Duration = 3600 });
        till.Ask(net => Up.NetLeagueJoin.Send(net, league, 0, ""));
        new Leagues(till.World).Score(till.Player, new(5, MatchType.LeagueGame, 0, goals, 1, 0));
        till.World.Changes.Keep();
        Till.SetTime(Tomorrow);
    };

    private static Action<Till> Had(Action<NetworkDefinition> request) => till => till.Ask(request);

    /// <summary>A chest in a slot that can be opened so many seconds from now; without a number nobody has begun to wait.</summary>
    private static Action<Till> Chest(int? wait = null) => till =>
    {
        var chest = new Rewards(till.World, till.Player).TryKeep(ChestConfig.Resolve(Won)!)!;
        if (wait is { } seconds) chest.UnlockDate = Till.Now + seconds;
        till.World.Changes.Keep();
    };

    // The first chest of a test has this number.
    private static Action<NetworkDefinition> Unlock(EChestUnlockMode mode) => net => Up.NetUnlockChest.Send(net, Till.FirstRecord, mode);
    private static Action<NetworkDefinition> SpeedUp(EChestSpeedUpMode mode) => net => Up.NetSpeedUpUnlockChest.Send(net, Till.FirstRecord, mode);
    private static Action<NetworkDefinition> Learn(int chest) => net => Up.NetTutorialChest.Send(net, chest);
    private static Action<NetworkDefinition> SignIn(bool isNewbie) => net => Up.NetGetLoginReward.Send(net, isNewbie);
    private static Action<NetworkDefinition> Season(ESeasonRewardType type, int choice) => net => Up.NetSeasonReward.Send(net, type, choice);
    private static void Prize(NetworkDefinition net) => Up.NetLeagueGetReward.Send(net, true);
    private static void Tickets(NetworkDefinition net) => Up.NetRecommendReceive.Send(net, 0);
    private static Action<NetworkDefinition> Turn(EFortuneWheelType type) => net => Up.NetFortuneWheelExec.Send(net, type);
    private static Action<NetworkDefinition> Buy(EShopType type, int id, int count = 1) => net => Up.NetBuyShopItem.Send(net, type, id, count);
}
