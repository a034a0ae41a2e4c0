using AutoGen;

namespace Server.Tests;

/// <summary>Whatever can be tapped does something, and once.</summary>
public sealed class ButtonTests(RunningServer server)
{
    private static readonly string[] Groups = ["Owls", "Moths"];

    [Theory]
    [InlineData("Town")]
    [InlineData("Card")]
    [InlineData("SHOP_WINDOW")]
    [InlineData("Guild")]
    [InlineData("League")]
    public void Every_button_does_something_once(string page)
    {
        using var gamer = new Gamer(server);
        Walk(gamer, walk => walk.Explore(page));
    }

    [Fact]
    public void So_does_every_button_about_chests_and_the_shop()
    {
        using var gamer = Rich();
        var (lobby, chests) = (UILobby.Instance!, UILobby.Instance!.ChestWindow!);
        Walk(gamer, walk =>
        {
            walk.Try("a locked chest", () => chests.InfoWindow!.Show(chests.Chests[0]));
            foreach (var stall in (EShopType[])[EShopType.Card, EShopType.Material, EShopType.Chest, EShopType.Zodiac, EShopType.Resource])
                walk.Try($"{stall}", () => UIShop.Instance!.Ask(
                    Scene.Find("SHOP_WINDOW")!.GetAllBelow<UIShopItem>().Select(static item => item.Article!).First(article => article.Shop == stall && article.InStock > 0)));
            walk.Try("missing gold", () => lobby.ShowBuyGoldWindow(QXClient.Account!.Gold + 500, null));
            walk.Try("the wheel", lobby.ShowWheel);
            walk.Try("its prizes", lobby.ShowRecommendRewardDetail);
            walk.Try("the subscription", lobby.ShowSubscriptionStatusWindow);
            walk.Try("its terms", lobby.ShowRenewalDescWindow);
        });
    }

    [Fact]
    public void So_does_every_button_about_players()
    {
        using var gamer = Rich();
        var lobby = UILobby.Instance!;
        Walk(gamer, walk =>
        {
            walk.Try("tasks", lobby.ShowActivity);
            walk.Try("friends", lobby.ShowFriends);
            walk.Try("invited friends", lobby.ShowRecommend);
            walk.Try("mail", lobby.ShowMailWindow);
            walk.Try("code", lobby.ShowRedeemCodeWindow);
            walk.Try("profile", lobby.ShowOwnProfile);
            walk.Try("name", lobby.ShowRenameWindow);
            walk.Try("ranking", lobby.ShowLeaderboard);
            walk.Try("replays", lobby.ShowReview);
            walk.Try("news", lobby.ShowNews);
            walk.Try("settings", lobby.ShowSettingWindow);
            walk.Try("league", lobby.ShowLeagueCreateWindow);
            walk.Try("groups", () => lobby.ShowLeagueEditGroupNames(Groups, static _ => { }));
        });
    }

    [Fact]
    public void So_does_every_button_about_leagues()
    {
        using var gamer = Rich();
        Walk(gamer, walk =>
        {
            walk.Try("leagues", static () => UILobby.Instance!.GotoPage("League"));
            var leagues = QXClient.QueryRecommendedLeague();
            gamer.Client.Succeed(leagues);
            gamer.Client.Succeed(QXClient.JoinLeague(leagues.data!.First(static league => league.View.HasBegan).View.LeagueID, 0, ""));
            UILeaguePage.Instance!.Refresh();
            walk.Try("own league", static () => UILobby.Instance!.GotoPage("League"));
        });
    }

    private static void Walk(Gamer gamer, Action<ButtonWalk> go)
    {
        using var complaints = new Complaints(LogLevel.Error);
        using var walk = new ButtonWalk(gamer);
        go(walk);
        Assert.True(walk.Faults.Count == 0, string.Join('\n', walk.Faults));
        Assert.Null(complaints.First);
    }

    /// <summary>Has all he needs, so that no button is locked, and the services behind links and tournaments.</summary>
    private Gamer Rich()
    {
        var device = Errand.Equip(server, static account =>
        {
            (account.SeasonReward, account.SeasonChooseReward, account.StreakChest) = ([], [], 0);
            (account.Trophy, account.HighestTrophy) = (600, 600);
        });
        var gamer = new Gamer(server, device: device, hasServices: true);
        gamer.TakeGifts();
        return gamer;
    }
}
