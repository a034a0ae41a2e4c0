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
}
