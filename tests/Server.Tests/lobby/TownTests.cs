using AutoGen;

namespace Server.Tests;

/// <summary>The town stays open and shows what the account says, though nobody tells it to.</summary>
public sealed class TownTests(RunningServer server) : IDisposable
{
    private readonly TimeSpan now = server.Time.Offset;

    public void Dispose() => server.Time.Offset = now;

    /// <summary>All happens while the page is open. Then it reads like one that is made anew.</summary>
    [Theory]
    [InlineData("Town")]
    [InlineData("Card")]
    [InlineData("SHOP_WINDOW")]
    public void No_open_page_tells_of_what_was(string page)
    {
        using var gamer = BeforeSeasonsEnd(battles: 0); // who has fought is told of news, but only at one visit
        using var mate = new GuildMate(server);
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetGuildCreate.Send(net, 0, $"Brief {mate.ID}", "GF_1", "GB_1", "", EGuildAllowWay.AutoAllow, 0, 40000001)));
        gamer.Client.Succeed(QXClient.JoinGuild(mate.Guild!.ID.ID));
        var card = QXClient.Account!.CardBackpack!.Select(static id => CardEntity.Resolve(id.ID)!).First(card => Card.Resolve(card.Template)!.Rarity == 1 && mate.Holds(card.Template));
        // He has nothing to give before he has got something.
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetGuildDonateRequest.Send(net, mate.CopyOf(card.Template))));
        gamer.Client.Succeed(QXClient.GuildDonate(mate.ID, card.SerialNumber, 1));
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(static net => Up.NetGuildDonateReceive.Send(net)));
        gamer.Client.Succeed(QXClient.GuildDonateRequest(card.SerialNumber));
        gamer.TakeGifts();
        UILobby.Instance!.GotoPage(page);
        gamer.Rest();
        var (before, copies) = (Read(), card.Count);

        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetGuildDonate.Send(net, gamer.Client.Account.ID.ID, mate.CopyOf(card.Template), 1)));
        gamer.Client.Until(() => card.Count > copies);
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetGuildDrop.Send(net, 0, gamer.Client.Account.ID)));
        server.Time.Offset += TimeSpan.FromMinutes(6);
        gamer.Client.Until(static () => QXClient.Account is { Trophy: < 3650, BelongGuild: null or [] } &&
            UILobby.Instance!.CurrentPage.GetAllBelow<UIShopStall>().TrueForAll(static stall => stall.RefreshTime > Lookups.UtcNow));
        gamer.Client.Succeed(QXClient.RecommendInfo()); // what invited friends have brought is asked for once a visit
        gamer.Rest();
        var after = Read();
        Assert.NotEqual(before, after);

        QXModuleManager.Instance!.LoadModule(QXModuleManager.Modules.LOBBY);
        gamer.Client.Until(static () => QXModuleManager.IsLoading);
        gamer.EnterLobby();
        gamer.TakeGifts();
        UILobby.Instance!.GotoPage(page);
        gamer.Rest();
        gamer.Rest();
        Assert.Equal(Read(), after);

        static string[] Read() => [.. new[] { UILobby.Instance!.UserPanel.Node, UILobby.Instance.CurrentPage }.SelectMany(static node => node.GetAllBelow<Label>())
            .Where(static label => label.Node.IsActive && label.Node.Get<UICountdown>() is null).Select(static label => label.Text)];
    }

    [Fact]
    public void A_start_of_the_game_brings_the_gifts_of_the_day_at_once()
    {
        using var gamer = BeforeSeasonsEnd(battles: 1, isPupil: true);
        var start = Clock.Real;
        gamer.Client.Until(static () =>
        {
            (UIWindowManager.TopWindow as NewbieLoginRewardWindow)?.Close();
            return UIWindowManager.TopWindow is MonthlyLoginRewardWindow;
        });
        Assert.InRange(Clock.Real - start, 0, 30);
    }

    [Fact]
    public void A_season_that_ends_brings_its_reward()
    {
        using var gamer = BeforeSeasonsEnd(battles: 1);
        gamer.TakeGifts();
        Assert.Equal([9, 10], Scene.Find("Island")!.GetAllBelow<UIArenaPrefab>().Select(static sign => sign.Arena));
        server.Time.Offset += TimeSpan.FromMinutes(6);
        gamer.Client.Until(static () => QXClient.Account!.Trophy < 3650);
        UILobby.Instance!.Leisure.Enabled = true;
        gamer.Client.Hurry(static () =>
        {
            (UIWindowManager.TopWindow as LoginRewardWindow)?.Close();
            return UIWindowManager.TopWindow is UISeasonReward;
        });
    }

    [Fact]
    public void The_top_bar_shows_less_at_once_and_more_when_it_can_be_seen()
    {
        using var gamer = new Gamer(server);
        gamer.TakeGifts();
        var (account, gold, diamonds) = (gamer.Client.Account, gamer.Client.Account.Gold, gamer.Client.Account.Diamond);
        var window = gamer.Open<UISettingWindow>(UILobby.Instance!.ShowSettingWindow);
        (account.Gold, account.Diamond) = (gold + 5000, diamonds - 10);
        gamer.Rest();
        Assert.True(Shows(gold, diamonds - 10));
        // Less than he has just got, and still more than the bar has shown.
        account.Gold -= 1000;
        window.Close();
        gamer.Client.Hurry(() => Shows(gold + 4000, diamonds - 10));

        static bool Shows(params int[] purse) => purse.All(static number =>
            UILobby.Instance!.UserPanel.Node.GetAllBelow<Label>().Any(label => label.Text == $"{number:N0}"));
    }

    [Fact]
    public void Settings_show_a_subscription_or_look_for_one_and_make_way_for_the_languages()
    {
        using var gamer = new Gamer(server);
        var window = gamer.Open<UISettingWindow>(UILobby.Instance!.ShowSettingWindow);
        Assert.Equal(["Restore"], Offers());
        Quorvex.Server.Subscriptions.Extend(gamer.Client.Account, 30, (int)Lookups.UnixNow);
        gamer.Rest();
        Assert.Equal(["Subscription"], Offers());
        gamer.Tap("Language");
        gamer.Client.Until(static () => UIWindowManager.TopWindow is UILanguageWindow);
        UIWindowManager.TopWindow!.Close();
        Assert.Null(UIWindowManager.TopWindow);

        IEnumerable<string> Offers() => window.Node.GetAllBelow<Button>().Select(static button => button.Node.Name).Where(static name => name is "Restore" or "Subscription");
    }

    [Fact]
    public void Nothing_is_shown_anew_while_nothing_happens()
    {
        using var gamer = new Gamer(server);
        gamer.TakeGifts();
        gamer.Rest();
        var before = CoreObjectProxyManager.Instance.Changes;
        for (var second = 0; second < 300; second++)
        {
            server.Time.Offset += TimeSpan.FromSeconds(1);
            gamer.Client.Skip(1);
            gamer.Client.Engine.Step();
            gamer.Client.Until(() => !gamer.Client.IsAsking);
        }
        Assert.Equal(before, CoreObjectProxyManager.Instance.Changes);
    }

    private Gamer BeforeSeasonsEnd(int battles, bool isPupil = false)
    {
        DateTime end = default;
        var device = Errand.Equip(server, account =>
        {
            (account.BattleCount, account.StreakChest, account.SeasonReward, account.SeasonChooseReward) = (battles, 0, [], []);
            (account.Trophy, account.HighestTrophy, account.CurrentSeasonHighestTrophy) = (3650, 3650, 3650);
            var season = KSAccountDataCenter.GetCurrentSeason()!;
            (account.CurrentSeason, end) = ([season.ID], RecordTexts.Date(season, season.EndDate)!.Value);
        });
        server.Now = end.AddMinutes(-5);
        return new(server, device: device, isPupil: isPupil);
    }
}
