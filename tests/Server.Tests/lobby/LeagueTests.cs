using System.Text.Json;
using Quorvex.Server;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

public sealed class LeagueTests(RunningServer server) : IDisposable
{
    private readonly TimeSpan today = server.Time.Offset;

    public void Dispose() => server.Time.Offset = today;

    /// <summary>Founded with a password, joined, run to its end and paid once; what the windows do not offer is refused.</summary>
    [Fact]
    public void A_league_lives_from_its_founding_to_its_prize()
    {
        var host = Beginner();
        using (var client = Client.InLobby(server, host))
        {
            Assert.Equal(ErrorCode.ERROR_INVALID_PARAMS, client.Wait(Found("Cup", "[\"A\",\"A\"]")));
            Assert.Equal(ErrorCode.ERROR_INVALID_PARAMS, client.Wait(Found("", "[\"A\"]")));
            var diamonds = client.Account.Diamond;
            client.Succeed(Found("Snail Cup", "[\"A\",\"B\",\"C\"]"));
            Assert.Equal((diamonds - 10, -1), (client.Account.Diamond, client.Account.LeagueSubGroup));
            client.Succeed(QXClient.JoinLeague(client.Account.LeagueID, 1, ""));
            Assert.Equal(ErrorCode.ERROR_NOT_QUALIFIED, client.Wait(Found("Two", "[\"A\"]")));
            client.Succeed(QXClient.EditLeagueInfo(EditLeagueInfoFlag.Flag_Desc, "New", "", 0, 0, ""));
        }
        using var guest = Client.InLobby(server, Beginner());
        var recommended = Query(guest, QXClient.QueryRecommendedLeague());
        Assert.Equal([false, true], recommended.Select(league => league.HasBegan).Distinct().Order());
        var cup = Assert.Single(Query(guest, QXClient.QueryLeague("snail")));
        Assert.Equal(("New", true, "", 1), (cup.Description, cup.HasPassword, cup.Password, cup.ParticipantCnt));
        Assert.Equal(ErrorCode.ERROR_UNAUTHORIZED, guest.Wait(QXClient.JoinLeague(cup.LeagueID, 0, "wrong")));
        var gold = guest.Account.Gold;
        guest.Succeed(QXClient.JoinLeague(cup.LeagueID, 0, "candle"));
        Assert.Equal(gold - 100, guest.Account.Gold);
        Assert.Equal(ErrorCode.ERROR_OUT_OF_DATE, guest.Wait(QXClient.GetLeagueReward(true)));
        Assert.Equal(ErrorCode.ERROR_UNAUTHORIZED, guest.Wait(QXClient.EditLeagueInfo(EditLeagueInfoFlag.Flag_Desc, "Mine", "", 0, 0, "")));
        Assert.Equal(ErrorCode.ERROR_NOT_QUALIFIED, guest.Wait(QXClient.MatchRequest(MatchType.LeagueGame)));

        server.Time.Offset += TimeSpan.FromMinutes(45);
        var running = Assert.Single(Query(guest, QXClient.QueryLeague(cup.LeagueID)));
        Assert.Equal((true, false, 2, 200), (running.HasBegan, running.HasFinished, running.ParticipantCnt, running.TotalPrize));
        Assert.Equal(3, JsonSerializer.Deserialize<Dictionary<string, int>[]>(running.GroupScores)!.Length);
        var players = QXClient.QueryLeaguePlayer(cup.LeagueID, 0, 100);
        guest.Succeed(players);
        Assert.Equal([1, 2], players.data!.Select(player => player.View.Rank));

        server.Time.Offset += TimeSpan.FromHours(2);
        guest.Succeed(QXClient.GetLeagueReward(false));
        Assert.Equal(2, QXClient.LeagueRank);
        Assert.Equal((0, 0), (QXClient.LeaguePrize, QXClient.LeagueGroupPrize));
        guest.Succeed(QXClient.GetLeagueReward(true));
        Assert.Equal((0, -1, 1), (guest.Account.LeagueID, guest.Account.LeagueSubGroup, guest.Account.LeagueJoinCount));
        Assert.Equal(ErrorCode.ERROR_UNAUTHORIZED, guest.Wait(QXClient.GetLeagueReward(true)));
    }

    /// <summary>He never chose a group, and is free when it has ended.</summary>
    [Fact]
    public void Its_founder_can_put_a_league_off_but_not_for_ever()
    {
        const int Longest = 86400;
        using var host = Client.InLobby(server, Beginner());
        host.Succeed(Found("Slow Cup", "[\"A\"]"));
        host.Succeed(QXClient.EditLeagueInfo(EditLeagueInfoFlag.Flag_PrepareTime, "", "", Longest, 0, ""));
        server.Time.Offset += TimeSpan.FromHours(20);
        host.Succeed(QXClient.EditLeagueInfo(EditLeagueInfoFlag.Flag_PrepareTime, "", "", Longest, 0, ""));
        Assert.InRange(Assert.Single(Query(host, QXClient.QueryLeague(host.Account.LeagueID))).RemainingTime, 1, 4 * 3600);

        server.Time.Offset += TimeSpan.FromHours(6);
        Assert.Equal(ErrorCode.ERROR_UNAUTHORIZED, host.Wait(QXClient.GetLeagueReward(false)));
        host.Succeed(QXClient.GetPlayerUpdateInfo());
        Assert.Equal(0, host.Account.LeagueID);
    }

    [Fact]
    public void Only_a_group_with_somebody_in_it_has_to_stay()
    {
        using var host = Client.InLobby(server, Beginner());
        host.Succeed(Found("Shrinking Cup", """["A","B","C"]"""));
        host.Succeed(QXClient.JoinLeague(host.Account.LeagueID, 1, ""));
        Assert.Equal(ErrorCode.ERROR_INVALID_PARAMS, host.Wait(QXClient.EditLeagueInfo(EditLeagueInfoFlag.Flag_GroupNames, "", """["A"]""", 0, 0, "")));
        host.Succeed(QXClient.EditLeagueInfo(EditLeagueInfoFlag.Flag_GroupNames, "", """["A","B"]""", 0, 0, ""));
    }

    /// <summary>Others look at the leagues meanwhile, which sweeps up the old ones.</summary>
    [Fact]
    public void A_prize_that_nobody_has_taken_comes_as_mail_once()
    {
        using var winner = Client.InLobby(server, Beginner());
        winner.Succeed(Found("Late Cup", """["A"]"""));
        var league = winner.Account.LeagueID;
        winner.Succeed(QXClient.JoinLeague(league, 0, ""));
        server.Kill(file =>
        {
            // He has won some matches.
            using var storage = new Storage(file);
            var (account, id, fields) = storage.Records().Single(record => record.ID == new CoreID("LeagueBook", league));
            var book = new CoreObjectProxy { ID = id };
            book.setAttribute("Text", fields.Single().Value.ToString().Replace("\"Score\":0", "\"Score\":9", StringComparison.Ordinal));
            storage.Put(account, id, storage.Pack(book));
        });
        winner.LogInAgain();
        server.Time.Offset += TimeSpan.FromHours(5);
        winner.Succeed(QXClient.GetLeagueReward(false));
        var (prize, gold) = (QXClient.LeaguePrize + QXClient.LeagueGroupPrize, winner.Account.Gold);
        Assert.True(prize > 0);
        server.Time.Offset += TimeSpan.FromDays(8);
        for (var i = 0; i < 2; i++)
            winner.Succeed(QXClient.QueryRecommendedLeague());
        Assert.Equal(ErrorCode.ERROR_UNAUTHORIZED, winner.Wait(QXClient.GetLeagueReward(true)));
        var mail = QXClient.MailList(0, 30, false);
        winner.Succeed(mail);
        var letter = Assert.Single(mail.data!.Contents, static letter => letter.Title == $"{KSGlobalString.MAIL_LEAGUE_PRIZE}");
        winner.Succeed(QXClient.MailReceive(letter.MailID));
        Assert.Equal((gold + prize, prize, 0), (winner.Account.Gold, winner.Account.LeagueRewardAmount, winner.Account.LeagueID));
    }

    [Fact]
    public void Whoever_founds_a_league_cannot_leave_before_he_has_a_group()
    {
        using var gamer = new Gamer(server, device: Beginner());
        UILobby.Instance!.GotoPage(UILeaguePage.Instance!);
        gamer.Client.Until(static () => OffersToFound);
        var window = gamer.Open<UILeagueCreateWindow>(UILobby.Instance.ShowLeagueCreateWindow);
        window.Node.GetBelow<TextInput>()!.Text = "Sock Race";
        window.Node.GetAllBelow<Button>().First(static button => button.Look == "button amber").Click.Raise();
        gamer.Client.Until(static () => UIWindowManager.TopWindow is UILeagueJoinWindow { isShown: true, isAnimating: false });
        gamer.Client.Engine.Key(Key.Back);
        gamer.Rest();
        Assert.IsType<UILeagueJoinWindow>(UIWindowManager.TopWindow);
        Assert.False(OffersToFound);
        UILobby.Instance.JoinLeague(gamer.Client.Account.LeagueID, 0, "");
        gamer.Client.Until(() => UIWindowManager.Count == 0 && gamer.Client.Account.LeagueSubGroup == 0);
    }

    private static bool OffersToFound => UILeaguePage.Instance!.Node.GetAllBelow<Button>().Exists(static button => button is { Look: "button amber", Node.IsActive: true });

    private static NetAsyncOperation Found(string title, string groups) => QXClient.CreateLeague(title, "Old", groups, 1800, 0, 0, "candle");

    private static List<AutoGen.LeagueView> Query(Client client, NetAsyncOperation<List<KSLeagueView>> query)
    {
        client.Succeed(query);
        return [.. query.data!.Select(league => league.View)];
    }

    /// <summary>A new player with the trophies that leagues want.</summary>
    private string Beginner()
    {
        using var client = Client.InLobby(server);
        client.Rewrite(static account => account.HighestTrophy = 500);
        return client.Device;
    }
}
