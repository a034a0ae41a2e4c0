using System.Net;
using System.Text;

namespace Server.Tests;

/// <summary>The way into a league match leads through the tournament service.</summary>
public sealed class TournamentTests(RunningServer server)
{
    [Fact]
    public void A_member_enters_twice_and_a_wrong_key_or_league_never()
    {
        using var gamer = new Gamer(server, hasServices: true);
        var client = gamer.Client;
        var search = QXClient.QueryRecommendedLeague();
        client.Succeed(search);
        var league = search.data!.Select(found => found.View).First(view => !view.HasPassword);
        Assert.Equal("200", Enter(league.GameOnTournamentID, ""));
        Assert.Equal("200", Enter(league.GameOnTournamentID, "")); // the service says 409, and the match is entered
        Assert.Equal("403", Enter(league.GameOnTournamentID, "wrong"));
        Assert.Equal("404", Enter("league-1", ""));

        // Sessions outlive the server; while it is gone the entry fails, and the next one works.
        server.Kill();
        foreach (var nowhere in new[] { "http://127.0.0.1:9/", "" })
        {
            QXModuleManager.Settings.ServiceAddress = nowhere;
            Assert.Equal("0", Enter(league.GameOnTournamentID, ""));
        }
        QXModuleManager.Settings.ServiceAddress = $"http://127.0.0.1:{server.HttpPort}/";
        Assert.Equal("200", Enter(league.GameOnTournamentID, ""));

        string Enter(string tournament, string password)
        {
            var entry = KSAmazonGameOn.Instance!.TryEnterGameOnMatch(tournament, league.GameOnMatchID, password, "US");
            if (!entry.Done) Assert.Same(entry, KSAmazonGameOn.Instance.TryEnterGameOnMatch("", "", "", ""));
            client.Until(() => entry.Done);
            Assert.Equal(entry.httpcode == "200", entry.Success);
            return entry.httpcode;
        }
    }

    [Fact]
    public async Task Strangers_are_sent_away()
    {
        using var http = new HttpClient { BaseAddress = new Uri($"http://127.0.0.1:{server.HttpPort}/v1/") };
        Assert.Equal(HttpStatusCode.Forbidden, await Post("players/register"));
        http.DefaultRequestHeaders.Add("X-Api-Key", WebServices.Key);
        Assert.Equal(HttpStatusCode.OK, await Post("players/register"));
        Assert.Equal(HttpStatusCode.Unauthorized, await Post("players/auth"));
        Assert.Equal(HttpStatusCode.Unauthorized, await Post("tournaments/league-1/enter"));
        Assert.Equal(HttpStatusCode.NotFound, await Post("tournaments"));

        async Task<HttpStatusCode> Post(string path)
        {
            using var body = new StringContent("""{"playerToken":"guessed"}""", Encoding.UTF8, "application/json");
            using var answer = await http.PostAsync(path, body, TestContext.Current.CancellationToken);
            return answer.StatusCode;
        }
    }
}
