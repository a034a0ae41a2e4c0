namespace Server.Tests;

public sealed class CommunityButtonTests(RunningServer server) : ButtonTests(server)
{
    private static readonly string[] Groups = ["Owls", "Moths"];

    [Fact]
    public void Every_button_about_others_does_something_once()
    {
        using var gamer = Rich();
        Walk(gamer, walk =>
        {
            walk.TryWindow("friends", static lobby => lobby.ShowFriends());
            walk.TryWindow("invited friends", static lobby => lobby.ShowRecommend());
            walk.TryWindow("ranking", static lobby => lobby.ShowLeaderboard());
            walk.TryWindow("news", static lobby => lobby.ShowNews());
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
}
