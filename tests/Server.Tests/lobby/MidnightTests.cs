using AutoGen;

namespace Server.Tests;

/// <summary>Dates that jump while the game is open: whatever stands on the screen has to live with the new day.</summary>
public sealed class MidnightTests(RunningServer server) : IDisposable
{
    private const int Days = 40, Half = Days / 2;

    /// <summary>A year ends, and with it a season and its star sign. The data sheet does not reach so far.</summary>
    private static readonly DateTime End = new(2031, 1, 1);

    private readonly TimeSpan now = server.Time.Offset;

    public void Dispose() => server.Time.Offset = now;

    /// <summary>
    /// One account, and another window at each midnight. What it offers is tried on the new day. Every fifth day he comes anew, and
    /// the calendar, or what a season has brought, is open at the next midnight.
    /// </summary>
    [Fact]
    public void Forty_days_pass_with_the_windows_open()
    {
        var today = server.Time.Offset += End - server.Time.GetUtcNow().UtcDateTime - TimeSpan.FromDays(Half);
        var device = Errand.Equip(server, account =>
        {
            (account.BattleCount, account.StreakChest, account.SeasonReward, account.SeasonChooseReward) = (1, 0, [], []);
            (account.Trophy, account.HighestTrophy, account.CurrentSeasonHighestTrophy) = (3500, 3500, 3500);
            (account.SubscriptionInitial, account.SubscriptionExpire) = ((int)Lookups.UnixNow, (int)Lookups.UnixNow + (Days * 86400));
            account.CurrentSeason = [KSAccountDataCenter.GetCurrentSeason()!.ID];
        });
        using var gamer = new Gamer(server, device: device);
        using var complaints = new Complaints(LogLevel.Error);
        Action[] windows =
        [
            static () => UILobby.Instance!.ChestWindow!.InfoWindow!.Show(UILobby.Instance.ChestWindow.Chests[0]),
            static () => Gamer.AskToBuy(EShopType.Card),
            static () => Gamer.AskToBuy(EShopType.Zodiac),
            static () => UILobby.Instance!.ShowBuyGoldWindow(QXClient.Account!.Gold + 500),
            static () => UILobby.Instance!.ShowWheel(),
            static () => UILobby.Instance!.ShowSubscriptionStatusWindow(),
            static () => UILobby.Instance!.ShowActivity(),
        ];
        var seasons = 0;
        for (var day = 1; day <= Days; day++)
        {
            var comesAnew = day % 5 == 0;
            if (comesAnew)
            {
                QXModuleManager.Instance!.LoadModule(QXModuleManager.Modules.LOBBY);
                gamer.Client.Hurry(static () => UIWindowManager.TopWindow is LoginRewardWindow or UISeasonReward);
            }
            else
            {
                UILobby.Instance!.GotoPage(UIShop.Instance!);
                gamer.Open<UIGenericWindow>(windows[day % windows.Length]);
            }
            server.Time.Offset = today + TimeSpan.FromDays(day);
            gamer.Rest();
            if (comesAnew)
            {
                seasons += TakeAll(gamer);
                Assert.Equal((true, false, false), (QXClient.Account!.LoginRewardReceived, UISeasonReward.HasReward, UISeasonReward.HasChooseReward));
            }
            else
            {
                TakeOffer(gamer);
            }
            gamer.Client.Hurry(static () => Stalls.All(static stall => stall.RefreshTime > Lookups.UtcNow));
            UILobby.Instance!.GotoPage(UITownPage.Instance!);
            gamer.Client.Hurry(static () => QXClient.Account is { } account && Shows<UIUserPanel>(account.Trophy, account.Gold, account.Diamond) && Shows<UITownPage>(account.Trophy));
            Assert.True(complaints.First is null, $"day {day}: {complaints.First}");
        }
        Assert.Equal(1, seasons);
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
        server.Time.Offset += TimeSpan.FromDays(1);
        client.Succeed(QXClient.GetPlayerUpdateInfo());
        Assert.DoesNotContain(Dailies, static task => task.HasReward);
    }

    private static AchievementEntity[] Dailies => [.. QXClient.Account!.Achievements!.Select(static id => AchievementEntity.Resolve(id.ID)!)
        .Where(static task => Achievement.Resolve(task.Template)!.Type == EAchievementType.Daily)];

    /// <summary>Touches what is offered last, or the middle, until the town is free. Tells whether there was a season's reward.</summary>
    private static int TakeAll(Gamer gamer)
    {
        var season = 0;
        gamer.Client.Until(() =>
        {
            gamer.Rest();
            if (IsFree) return !Gamer.AreGiftsLeft;
            if (UIWindowManager.TopWindow is not { } window) return false;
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

    /// <summary>Numbers may take a moment to get there.</summary>
    private static bool Shows<T>(params int[] numbers) where T : Component
    {
        string[] texts = [.. QXModuleManager.Instance!.Node.GetBelow<T>()!.Node.GetAllBelow<Label>().Select(static label => label.Text)];
        return Array.TrueForAll(numbers, number => Array.Exists(texts, text => text.StartsWith($"{number:N0}", StringComparison.Ordinal)));
    }

    private static IEnumerable<UIShopStall> Stalls => Scene.Find("SHOP_WINDOW")!.GetAllBelow<UIShopStall>();
}
