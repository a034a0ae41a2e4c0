using static Server.Tests.Wire;

namespace Server.Tests;

/// <summary>The connection breaks around a purchase in the lobby.</summary>
public sealed class LobbyRequestTests(RunningServer server)
{
    [Theory]
    [InlineData(Lost.Fail, Way.ToServer, ErrorCode.DISCONNECTED, 0)]
    [InlineData(Lost.Once, Way.ToServer, ErrorCode.SUCCEED, 1)]
    [InlineData(Lost.Once, Way.ToClient, ErrorCode.SUCCEED, 1)]
    public void The_lobby_mends_it_and_nothing_is_paid_twice(Lost lost, Way way, ErrorCode code, int payments)
    {
        using var wire = new Wire(server.LobbyPort);
        using var gamer = new Gamer(server, wire.Port);
        var account = gamer.Client.Account;
        var (gold, diamonds) = (account.Gold, account.Diamond);
        wire.Break(Kind.Before, way);
        var request = UILobby.Ask(() => QXClient.ShopBuyResource(100), lost);
        var isOver = false;
        Assert.True(UILobby.Instance!.DoWork(Buy()));
        Assert.False(UILobby.Instance.DoWork(Buy()));
        gamer.Client.Until(() => isOver);

        Assert.Equal(code, request.error);
        Assert.True(CNetworkManager.isConnected);
        Assert.Equal(gold + payments * 100, account.Gold);
        Assert.Equal(payments > 0, account.Diamond < diamonds);

        System.Collections.IEnumerator Buy()
        {
            yield return request;
            isOver = true;
        }
    }
}
