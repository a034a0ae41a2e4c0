namespace Server.Tests;

public sealed class TwoPlayersTests(RunningServer server)
{
    private const int Trophies = 600;

    [Fact]
    public void Each_finds_the_other_in_every_list()
    {
        int host, guest, league;
        string device;
        using (var client = Veteran())
        {
            (host, device) = (client.Account.ID.ID, client.Device);
            client.Succeed(QXClient.CreateLeague("Two Socks", "", "[\"Left\",\"Right\"]", 1800, 0, 0, "candle"));
            league = client.Account.LeagueID;
            client.Succeed(QXClient.JoinLeague(league, 0, ""));
        }
        using (var client = Veteran())
        {
            guest = client.Account.ID.ID;
            client.Succeed(QXClient.RecommendSet(host, ""));
            client.Succeed(QXClient.JoinLeague(league, 1, "candle"));
            AssertListed(client, league, host);
        }
        using (var client = Client.InLobby(server, device))
            AssertListed(client, league, guest);
    }

    /// <summary>On the board, in the league and among the friends.</summary>
    private static void AssertListed(Client client, int league, int other)
    {
        client.Succeed(QXClient.GetLeaderboard(ELeaderboardType.Personal, ELeaderboardLocation.Global));
        Assert.Contains(QXClient.GetCachedLeaderboard(ELeaderboardType.Personal, ELeaderboardLocation.Global)!.Current, row => row.accID == other && row.trophy == Trophies);
        var players = QXClient.QueryLeaguePlayer(league, 0, 100);
        client.Succeed(players);
        Assert.Contains(players.data!, player => player.View.PlayerID == other);
        var friends = QXClient.QueryFriends(FriendsQueryFilter.Manual, 0, 30);
        client.Succeed(friends);
        Assert.Contains(friends.data!, friend => friend.View.PlayerID == other);
    }

    private Client Veteran()
    {
        var client = Client.InLobby(server);
        client.Rewrite(static account => (account.Trophy, account.HighestTrophy) = (Trophies, Trophies));
        return client;
    }
}
