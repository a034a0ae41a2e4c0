using System.Net;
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
    public void Who_says_nothing_makes_room()
    {
        var silent = Enumerable.Range(0, 100).Select(_ => Connect()).ToArray();
        using (var late = Connect())
            Assert.Equal(0, late.GetStream().Read(new byte[1]));
        Thread.Sleep(TimeSpan.FromSeconds(10.1));
        using (new Rival(server)) { }
        Array.ForEach(silent, one => one.Dispose());

        TcpClient Connect()
        {
            var one = new TcpClient();
            one.Connect(IPAddress.Loopback, server.LobbyPort);
            return one;
        }
    }

    [Fact]
    public void Who_does_nothing_with_his_account_makes_room()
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

    [Fact]
    public void Who_plays_faster_than_turns_can_take_is_cut_off()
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
