namespace Server.Tests;

/// <summary>How a request can end, and what an answer does that comes too late.</summary>
public sealed class WaitingTests(RunningServer server)
{
    [Fact]
    public void A_late_answer_changes_what_the_client_knows_but_not_how_the_request_ended()
    {
        using var wire = new Wire(server.LobbyPort);
        using var client = new Client(server) { LobbyPort = wire.Port };
        client.LogIn();
        var gold = client.Account.Gold;
        client.Account.Gold = 0;
        wire.Break(Wire.Kind.Late, Wire.Way.ToClient);
        var request = QXClient.GetPlayerUpdateInfo();
        client.Until(() => wire.IsHolding);
        client.Skip(4);
        Assert.True(request.keepWaiting);
        client.Skip(6.5);
        Assert.Equal(ErrorCode.WAITING, request.error);
        Assert.False(request.keepWaiting);
        Assert.Equal(ErrorCode.TIMEOUT, request.error);
        wire.Release();
        client.Until(() => client.Account.Gold == gold);
        Assert.Equal(ErrorCode.TIMEOUT, request.error);
    }

    [Fact]
    public void Two_requests_of_a_kind_end_with_one_answer_and_a_discarded_one_stays_so()
    {
        using var client = Client.InLobby(server);
        var (first, second) = (QXClient.GetPlayerUpdateInfo(), QXClient.GetPlayerUpdateInfo());
        client.Succeed(first);
        Assert.Equal(ErrorCode.SUCCEED, second.error);
        second.Discard();
        Assert.Equal(ErrorCode.SUCCEED, first.error);

        var third = QXClient.GetPlayerUpdateInfo();
        third.Discard();
        client.Succeed(QXClient.GetServerTimestamp());
        Assert.Equal(ErrorCode.DISCARD, third.error);
        client.Skip(60); // here the server's clock runs on, too
        Assert.InRange((QXClient.ServerNow - Lookups.UtcNow).TotalSeconds, 50, 70);
        QXClient.Disconnect();
        Assert.Equal(ErrorCode.DISCONNECTED, client.Wait(QXClient.GetPlayerUpdateInfo()));
        Assert.Equal(ErrorCode.FAILED, client.Wait(QXClient.Ping()));
        Assert.Equal(ErrorCode.ERROR_NETWORK_ERROR, client.Wait(QXClient.CancelMatch()));
    }
}
