using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>Strangers who take all that they can get.</summary>
public sealed class CrowdTests : IClassFixture<CrowdTests.OwnServer>, IDisposable
{
    private readonly RunningServer server;

    /// <summary>Only for the data sheet that it has loaded.</summary>
    private readonly Client client;

    public CrowdTests(OwnServer own) => (server, client) = (own.Server, new(own.Server));

    public void Dispose() => client.Dispose();

    [Fact]
    public async Task Whoever_was_here_before_finds_room_in_a_full_house()
    {
        using var old = new Rival(server);
        old.Dispose();
        var strangers = Enumerable.Range(0, 100).Select(_ => new Rival(server)).ToArray();
        var silent = Enumerable.Range(0, 2100).Select(i => Connect(i < 100 ? server.LobbyPort : server.HttpPort)).ToArray();
        Assert.All(strangers, static stranger => stranger.Catch());
        old.EnterLobby();
        using var http = new HttpClient { BaseAddress = new($"http://127.0.0.1:{server.HttpPort}/") };
        Assert.NotEmpty(await http.GetByteArrayAsync("Linux/Linux", TestContext.Current.CancellationToken));
        Assert.Equal(ErrorCode.SUCCEED, old.LogInAs(old));
        Assert.InRange(strangers.Count(stranger => { stranger.Work(); return stranger.IsConnected; }), 90, 99);
        Array.ForEach(strangers, one => one.Dispose());
        Array.ForEach(silent, one => one.Dispose());

        static TcpClient Connect(int port)
        {
            var one = new TcpClient();
            one.Connect(IPAddress.Loopback, port);
            return one;
        }
    }

    [Fact]
    public void Whoever_does_nothing_with_his_account_makes_room()
    {
        using Rival idle = new(server), named = new(server), here = new(server);
        Up.SetPlayerName.Send(named.Net, "Rook");
        named.Catch();
        idle.Dispose();
        named.Dispose();
        using var stranger = new Rival(server);
        for (var i = 0; i < 500; i++)
        {
            if (i % 5 == 0) stranger.Connect(server.LoginPort);
            Up.NetGetRCode.Send(stranger.Net, $"device {i}", "", SocialIDType.GooglePlayService, "");
            stranger.Answered();
        }
        Assert.Equal(ErrorCode.ERROR_UNAUTHORIZED, here.LogInAs(idle));
        Assert.Equal(ErrorCode.SUCCEED, here.LogInAs(named));
        Assert.Equal(ErrorCode.SUCCEED, here.LogInAs(here));
    }

    /// <summary>Each stranger founds a guild, becomes the victim's friend, orders and begins a match; all of them keep links.</summary>
    [Fact]
    public async Task A_flood_of_strangers_takes_no_more_than_its_room()
    {
        const int strangers = 1100;
        using Rival victim = new(server), friend = new(server), newcomer = new(server);
        var match = newcomer.FindMatch(MatchType.ProtectedNormalGame);
        Assert.True(new Fighter(newcomer, match).IsIn);
        var everywhere = CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.GuildLocation>().First().SerialNumber;
        const int diamonds = 561020001;
        using var http = new HttpClient { BaseAddress = new($"http://127.0.0.1:{server.HttpPort}/") };
        await Parallel.ForAsync(0, strangers, new ParallelOptions { MaxDegreeOfParallelism = 8 }, async (i, end) =>
        {
            using var stranger = new Rival(server);
            Up.NetGuildCreate.Send(stranger.Net, 0, $"Horde {i}", "GF_1", "GB_1", "", AutoGen.EGuildAllowWay.ManualAllow, 0, everywhere);
            Up.NetRecommendSet.Send(stranger.Net, victim.Account, "");
            for (var orders = i == strangers - 1 ? 110 : 1; orders > 0; orders--)
                Up.NetBuyShopNTDItem.Send(stranger.Net, AutoGen.EShopType.Stone, diamonds, 1);
            stranger.FindMatch(MatchType.ProtectedNormalGame);
            stranger.Catch();
            using var link = new StringContent($$"""{"longDynamicLink":"https://{{i}}"}""", new MediaTypeHeaderValue("application/json"));
            using var answer = await http.PostAsync("v1/shortLinks", link, end);
            Assert.True(answer.IsSuccessStatusCode);
        });
        var fight = new Fighter(victim, victim.FindMatch(MatchType.ProtectedNormalGame));
        victim.Until(() => fight.Work().Turns > 50); // until the last strangers have been away for long enough
        newcomer.EnterLobby();
        // It still goes on, or has come to its own end while the strangers took their time.
        if (newcomer.AskForUnfinished() != ErrorCode.SUCCEED) Assert.Equal(match.MatchID, newcomer.LastMatch().SerialNumber);
        Up.NetRecommendSet.Send(friend.Net, victim.Account, "");
        friend.Catch();
        victim.EnterLobby();
        var friends = victim.Get<AutoGen.Account>(victim.Account).Recommend!.Select(id => victim.Get<AutoGen.RecommendEntity>(id.ID).Recommended![0].ID).ToList();
        Assert.Equal((KSGameConfigDataCenter.GConfig.RecommendMax, friend.Account), (friends.Count, friends[^1]));
        server.Kill(file =>
        {
            using var storage = new Quorvex.Server.Storage(file);
            var (names, records) = (storage.Names().CountBy(name => name.Kind).ToDictionary(), storage.Records().CountBy(row => row.ID.Category).ToDictionary());
            Assert.Equal((500, 1000, 100), (names["guest"], names["link"], storage.Names().Where(name => name.Kind == "order").CountBy(name => name.Account).Max(orders => orders.Value)));
            Assert.InRange(storage.Records().Count(row => row.ID.Category == AutoGen.GameRecord.Category && !row.Fields.Exists(field => field.Key == "GameTime" && field.Value.ToInt32() > 0)), 100, 210);
            Assert.InRange(records["Guild"], 500, 540);
            Assert.InRange(records["Account"] - names["cast"], 500, 1010);
        });
        victim.EnterLobby();
    }

    [Fact]
    public void Whoever_plays_faster_than_turns_can_take_is_cut_off()
    {
        using var player = new Rival(server);
        var fight = new Fighter(player, player.FindMatch(MatchType.ProtectedNormalGame), []);
        player.Until(() => fight.Work().Turns > 0);
        var sent = 0;
        player.Until(() =>
        {
            for (var i = 0; i < 10 && player.IsConnected; i++)
                BattleUp.NetSendAction.Send(player.Net, new([.. Enumerable.Range(0, 30).Select(_ => KSEmoteAction.Create(new(fight.Seat), 1, 0).Transform(sent++))]));
            return !player.IsConnected;
        });
        Assert.True(sent >= 300, $"already after {sent}");
        player.EnterLobby();
    }

    public sealed class OwnServer : IDisposable
    {
        public RunningServer Server { get; } = new(pace: 1);

        public void Dispose() => Server.Dispose();
    }
}
