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
        Walk(gamer, walk =>
        {
            walk.TryWindow("a locked chest", static lobby => lobby.ChestWindow!.InfoWindow!.Show(lobby.ChestWindow.Chests[0]));
            foreach (var stall in (EShopType[])[EShopType.Card, EShopType.Material, EShopType.Chest, EShopType.Zodiac, EShopType.Resource])
                walk.TryWindow($"{stall}", _ => Gamer.AskToBuy(stall));
            walk.TryWindow("missing gold", static lobby => lobby.ShowBuyGoldWindow(QXClient.Account!.Gold + 500, null));
            walk.TryWindow("the wheel", static lobby => lobby.ShowWheel());
            walk.TryWindow("its prizes", static lobby => lobby.ShowRecommendRewardDetail());
            walk.TryWindow("the subscription", static lobby => lobby.ShowSubscriptionStatusWindow());
            walk.TryWindow("its terms", static lobby => lobby.ShowRenewalDescWindow());
        });
    }

    [Fact]
    public void So_does_every_button_about_players()
    {
        using var gamer = Rich();
        Walk(gamer, walk =>
        {
            walk.TryWindow("tasks", static lobby => lobby.ShowActivity());
            walk.TryWindow("friends", static lobby => lobby.ShowFriends());
            walk.TryWindow("invited friends", static lobby => lobby.ShowRecommend());
            walk.TryWindow("mail", static lobby => lobby.ShowMailWindow());
            walk.TryWindow("code", static lobby => lobby.ShowRedeemCodeWindow());
            walk.TryWindow("profile", static lobby => lobby.ShowOwnProfile());
            walk.TryWindow("name", static lobby => lobby.ShowRenameWindow());
            walk.TryWindow("ranking", static lobby => lobby.ShowLeaderboard());
            walk.TryWindow("replays", static lobby => lobby.ShowReview());
            walk.TryWindow("news", static lobby => lobby.ShowNews());
            walk.TryWindow("settings", static lobby => lobby.ShowSettingWindow());
            walk.TryWindow("league", static lobby => lobby.ShowLeagueCreateWindow());
            walk.TryWindow("groups", static lobby => lobby.ShowLeagueEditGroupNames(Groups, static _ => { }));
        });
    }

    [Fact]
    public void So_does_every_button_about_leagues()
    {
        using var gamer = Rich();
        Walk(gamer, walk =>
        {
            walk.TryPage("leagues", "League");
            var leagues = QXClient.QueryRecommendedLeague();
            gamer.Client.Succeed(leagues);
            gamer.Client.Succeed(QXClient.JoinLeague(leagues.data!.First(static league => league.View.HasBegan).View.LeagueID, 0, ""));
            UILeaguePage.Instance!.Refresh();
            walk.TryPage("own league", "League");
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
