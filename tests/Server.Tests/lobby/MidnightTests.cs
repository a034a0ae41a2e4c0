using AutoGen;

namespace Server.Tests;

/// <summary>Dates that jump while the game is open: whatever stands on the screen has to live with the new day.</summary>
public sealed class MidnightTests(RunningServer server) : IDisposable
{
    private const int FewDays = 9;

    /// <summary>A year ends, and with it a season and its star sign. The data sheet does not reach so far.</summary>
    private static readonly DateTime End = new(2031, 1, 1);

    private readonly TimeSpan now = server.Time.Offset;

    public void Dispose() => server.Time.Offset = now;

    /// <summary>
    /// One account, whose game is never closed, and another window at each midnight. What it offers is tried on the new day.
    /// MIDNIGHTS says how many there are.
    /// </summary>
    [Fact]
    public void Days_pass_with_the_game_open()
    {
        var days = Setting.Of("MIDNIGHTS", FewDays);
        var today = server.Time.Offset += End - server.Time.GetUtcNow().UtcDateTime - TimeSpan.FromDays(days / 2);
        var device = Errand.Equip(server, account =>
        {
            (account.BattleCount, account.StreakChest, account.SeasonReward, account.SeasonChooseReward) = (1, 0, [], []);
            (account.Trophy, account.HighestTrophy, account.CurrentSeasonHighestTrophy) = (3500, 3500, 3500);
            (account.SubscriptionInitial, account.SubscriptionExpire) = ((int)Lookups.UnixNow, (int)Lookups.UnixNow + (days * 86400));
            account.CurrentSeason = [KSAccountDataCenter.GetCurrentSeason()!.ID];
        });
        using var gamer = new Gamer(server, device: device);
        using var complaints = new Complaints(LogLevel.Error);
        UILobby.Instance!.Leisure.Enabled = true;
        Action[] windows =
        [
            static () => UILobby.Instance!.ChestWindow!.InfoWindow!.Show(UILobby.Instance.ChestWindow.Chests[0]),
            static () => Gamer.AskToBuy(EShopType.Card),
            static () => Gamer.AskToBuy(EShopType.Zodiac),
            static () => UILobby.Instance!.ShowBuyGoldWindow(QXClient.Account!.Gold + 500),
            static () => UILobby.Instance!.ShowOwnProfile(), // at the season's end
            static () => UILobby.Instance!.ShowWheel(),
            static () => UILobby.Instance!.ShowSubscriptionStatusWindow(),
            static () => UILobby.Instance!.ShowActivity(),
        ];
        var (ended, rewarded) = (0, 0);
        for (var day = 1; day <= days; day++)
        {
            rewarded += TakeAll(gamer, leavesCalendar: day % 3 == 0);
            if (UIWindowManager.Count == 0)
            {
                UILobby.Instance!.GotoPage(UIShop.Instance!);
                gamer.Open<UIGenericWindow>(windows[day % windows.Length]);
            }
            var season = KSAccountDataCenter.GetCurrentSeason()!.ID;
            server.Time.Offset = today + TimeSpan.FromDays(day);
            gamer.Rest();
            if (UIWindowManager.TopWindow is UIUserInfoWindow) AssertShows<UIUserInfoWindow>(gamer, day);
            // It said "Tomorrow".
            if (UIWindowManager.TopWindow is LoginRewardWindow) gamer.Client.Until(static () => UIWindowManager.TopWindow is not LoginRewardWindow);
            TakeOffer(gamer);
            ended += KSAccountDataCenter.GetCurrentSeason()!.ID == season ? 0 : 1;
            AssertTrue(gamer, day);
            Assert.True(complaints.First is null, $"day {day}: {complaints.First}");
        }
        rewarded += TakeAll(gamer, leavesCalendar: false);
        Assert.Equal((ended, true), (rewarded, ended > 0));
        Assert.False(KsIapHelper.IsAnySubscriptionActive());
    }

    [Fact]
    public void A_reward_of_yesterday_keeps_its_place_until_it_is_taken()
    {
        using var client = Client.InLobby(server);
        client.Succeed(QXClient.GetPlayerUpdateInfo());
        var earned = Dailies[2];
        var (number, kind, all) = (earned.SerialNumber, earned.Template, Dailies.Length);
        earned.HasReward = true;
        server.Kill(file =>
        {
            using var storage = new Quorvex.Server.Storage(file);
            storage.Put(client.Account.ID.ID, earned.ID, storage.Pack(earned));
        });
        client.LogInAgain();
        for (var day = 0; day < 2; day++)
        {
            server.Time.Offset += TimeSpan.FromDays(1);
            client.Succeed(QXClient.GetPlayerUpdateInfo());
            Assert.Equal((number, kind), Assert.Single(Dailies, static task => task.HasReward) is var task ? (task.SerialNumber, task.Template) : default);
            Assert.Equal((all, all), (Dailies.Length, Dailies.DistinctBy(static task => task.Template).Count()));
            Assert.All(Dailies, static task => Assert.Equal(Quorvex.Server.Days.Tomorrow(Lookups.UnixNow), task.Refresh));
        }
        client.Succeed(QXClient.AchievementReceiveReward(number));
        // Today has a task of its own.
        Assert.Single(Dailies, task => task is { HasReward: false, Done: false } && task.SerialNumber == number && task.Template != kind);
        server.Time.Offset += TimeSpan.FromDays(1);
        client.Succeed(QXClient.GetPlayerUpdateInfo());
        Assert.DoesNotContain(Dailies, static task => task.HasReward);
    }

    private static AchievementEntity[] Dailies => [.. QXClient.Account!.Achievements!.Select(static id => AchievementEntity.Resolve(id.ID)!)
        .Where(static task => Achievement.Resolve(task.Template)!.Type == EAchievementType.Daily)];

    /// <summary>
    /// Stands in the town until he has all that the day brings, and touches what is offered last, or the middle. Tells whether there was
    /// a season's reward.
    /// </summary>
    /// <param name="leavesCalendar">Goes away when the calendar shows what comes tomorrow.</param>
    private static int TakeAll(Gamer gamer, bool leavesCalendar)
    {
        var season = 0;
        UILobby.Instance!.GotoPage(UITownPage.Instance!);
        gamer.Client.Until(() =>
        {
            // What he does not notice: a busy server needs more of his seconds.
            if (gamer.Client.IsAsking) return false;
            gamer.Rest();
            if (IsFree) return !Gamer.AreGiftsLeft;
            if (UIWindowManager.TopWindow is not { } window) return false;
            if (leavesCalendar && window is LoginRewardWindow && Scene.Find("Tomorrow") is { IsActive: true }) return true;
            if (window is UISeasonReward) season = 1;
            if (window is UIOpenChest) window.Close();
            else gamer.Client.Engine.Tap(((UiNode)(Buttons(window).LastOrDefault()?.Node ?? window.Node)).WorldRect.Center);
            return false;
        });
        return season;
    }

    /// <summary>It may be gone by now. Then the player is told so.</summary>
    private static void TakeOffer(Gamer gamer)
    {
        if (UIWindowManager.TopWindow is { } window && Buttons(window).FirstOrDefault(static button => button.Look.Contains("green", StringComparison.Ordinal)) is { } offer)
            gamer.Client.Engine.Tap(((UiNode)offer.Node).WorldRect.Center);
        gamer.Client.Until(() =>
        {
            gamer.Rest();
            if (!IsFree) gamer.Client.Engine.Key(Key.Back);
            return IsFree;
        });
    }

    private static bool IsFree => UIWindowManager.Count == 0 && UIMessage.Instance is not { isShown: true } && UILobby.Instance is { IsRevealing: false, IsWorking: false };

    private static IEnumerable<Button> Buttons(UIGenericWindow window) =>
        window.Node.GetAllBelow<Button>().Where(static button => button.IsUsable && Engine.IsInReach((UiNode)button.Node));

    /// <summary>Town, shop and profile say what the account says, and sell what the server does.</summary>
    private static void AssertTrue(Gamer gamer, int day)
    {
        gamer.Client.Hurry(static () => Stalls.All(static stall => stall.RefreshTime > Lookups.UtcNow) && UILobby.Instance is { IsWorking: false, IsAsking: false });
        var goods = Goods;
        gamer.Client.Succeed(QXClient.GetShops(EShopType.All));
        gamer.Rest();
        Assert.Equal(goods, Goods);
        AssertShows<UIUserPanel>(gamer, day, QXClient.Account!.Gold, QXClient.Account.Diamond);
        AssertShows<UITownPage>(gamer, day);
        gamer.Open<UIUserInfoWindow>(static () => UILobby.Instance!.ShowOwnProfile());
        AssertShows<UIUserInfoWindow>(gamer, day, QXClient.Account.HighestTrophy, QXClient.Account.CurrentSeasonHighestTrophy);
        UIWindowManager.TopWindow!.Close();
    }

    /// <summary>Trophies are everywhere. Numbers may take a moment to get there.</summary>
    private static void AssertShows<T>(Gamer gamer, int day, params int[] numbers) where T : Component
    {
        var texts = Texts();
        for (var wait = 0; wait < 5 && !IsRight(); wait++)
        {
            gamer.Rest();
            texts = Texts();
        }
        Assert.True(IsRight(), $"day {day}: {typeof(T).Name} has no {string.Join(" or no ", numbers.Prepend(QXClient.Account!.Trophy))} in {string.Join(", ", texts)}");

        bool IsRight() => numbers.Prepend(QXClient.Account!.Trophy).All(number => texts.Exists(text => text.StartsWith($"{number:N0}", StringComparison.Ordinal)));
        static List<string> Texts() => [.. QXModuleManager.Instance!.Node.GetAllBelow<T>()[0].Node.GetAllBelow<Label>().Select(static label => label.Text)];
    }

    /// <summary>All that stands on what is sold.</summary>
    private static List<string> Goods => [.. Scene.Find("SHOP_WINDOW")!.GetAllBelow<UIShopItem>()
        .Select(static item => string.Join(" ", item.Node.GetAllBelow<Label>().Select(static label => label.Text)))];

    private static IEnumerable<UIShopStall> Stalls => Scene.Find("SHOP_WINDOW")!.GetAllBelow<UIShopStall>();
}
