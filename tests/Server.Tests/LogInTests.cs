namespace Server.Tests;

public sealed class LogInTests(RunningServer server)
{
    [Fact]
    public void A_device_keeps_its_player_over_restarts_of_client_and_server()
    {
        int player;
        string device;
        using (var first = Client.InLobby(server))
            (player, device) = (first.Account.ID.ID, first.Device);
        server.Kill();
        using var again = Client.InLobby(server, device);
        Assert.Equal(player, again.Account.ID.ID);
        Assert.Equal(6, again.Account.DeckList!.Length);
        Assert.All(again.Account.DeckList, id => Assert.Equal(8, AutoGen.CardDeck.Resolve(id.ID)!.CardList!.Length));
    }

    [Fact]
    public void A_player_moves_to_another_device()
    {
        int player;
        string device, code;
        using (var old = Client.InLobby(server))
        {
            (player, device) = (old.Account.ID.ID, old.Device);
            var request = QXClient.applyAccountTransfer();
            old.Succeed(request);
            server.Secrets.Add(code = request.data.Code);
        }
        using (var young = Client.InLobby(server))
        {
            Assert.NotEqual(player, young.Account.ID.ID);
            Assert.Equal(ErrorCode.ERROR_DATA_NOT_FOUND, young.Wait(QXClient.BindAccountTransferCode("ABCDEFGHIJ")));
            young.Succeed(QXClient.BindAccountTransferCode(code));
            young.LogIn();
            Assert.Equal(player, young.Account.ID.ID);
            Assert.Equal(ErrorCode.ERROR_DATA_NOT_FOUND, young.Wait(QXClient.BindAccountTransferCode(code)));
        }
        using (var old = new Client(server, device))
        {
            old.Succeed(QXClient.Reconnect("127.0.0.1", server.LoginPort, ConnectionStatus.LOGIN));
            Assert.Equal(ErrorCode.ERROR_MEMBER_LOGIN_RCODE_FAIL, old.Wait(QXClient.MemberLogin()));
            Prefs.Delete(KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE);
            old.LogIn();
            Assert.NotEqual(player, old.Account.ID.ID);
        }
    }
}
