using static Server.Tests.Wire;

namespace Server.Tests;

/// <summary>The same thing is bought twice in a row, and the connection breaks around the second time.</summary>
public sealed class LobbyRequestTests(RunningServer server)
{
    [Theory]
    [InlineData(Way.ToServer)]
    [InlineData(Way.ToClient)]
    public void What_was_ordered_twice_comes_twice(Way way)
    {
        using var wire = new Wire(server.LobbyPort);
        using var gamer = new Gamer(server, wire.Port);
        var account = gamer.Client.Account;
        var (gold, diamonds) = (account.Gold, account.Diamond);
        wire.Break(Kind.Before, way, after: 1);
        LobbyRequest[] orders = [Buy(), Buy()];
        gamer.Client.Until(static () => !UILobby.Instance!.IsAsking);

        Assert.All(orders, static order => Assert.Equal(ErrorCode.SUCCEED, order.error));
        Assert.Equal((gold + 200, diamonds - 2 * KSShopConfigDataCenter.GetResourceCost(100)), (account.Gold, account.Diamond));
    }

    [Fact]
    public void What_cannot_be_asked_holds_up_nobody()
    {
        using var gamer = new Gamer(server);
        var gold = gamer.Client.Account.Gold;
        LobbyRequest[] orders =
        [
            UILobby.Ask(static () => throw new InvalidOperationException("wanted")),
            UILobby.Ask(static () =>
            {
                // Another player's account: the server hangs up.
                Up.NetGetPlayerUpdateInfo.Send(CNetworkManager.Instance.Net, 1);
                return QXClient.GetServerTimestamp();
            }),
            Buy(),
        ];
        gamer.Client.Until(static () => !UILobby.Instance!.IsAsking);
        Assert.Equal([ErrorCode.FAILED, ErrorCode.FAILED, ErrorCode.SUCCEED], orders.Select(static order => order.error));
        Assert.Equal(gold + 100, gamer.Client.Account.Gold);
    }

    /// <summary>Lists and chats live longer than what they name.</summary>
    [Fact]
    public void Whoever_taps_what_has_gone_is_told_so()
    {
        const int Gone = -123456789;
        using var gamer = new Gamer(server);
        (string Name, Action<UILobby> Tap)[] taps =
        [
            ("a guild", static lobby => lobby.ShowGuildActivityWindow(Gone)),
            ("a league", static lobby => lobby.ShowLeagueJoinWindow(Gone)),
            ("a player", static lobby => lobby.ShowUserInfoWindow(Gone)),
            ("a battle of the guild", static lobby => lobby.ShowGuildGameRecordWindow(Gone)),
            ("a battle to watch", static lobby => lobby.Watch(Gone, 0)),
            ("a battle to see again", static lobby => lobby.Replay(new() { ID = new(AutoGen.GameRecord.Category, Gone) })),
        ];
        List<string> silent = [];
        foreach (var (name, tap) in taps)
        {
            tap(UILobby.Instance!);
            gamer.Client.Until(static () => UILobby.Instance is { IsWorking: false });
            gamer.Rest();
            if (!UIMessage.Instance!.Node.GetAllBelow<Label>().Exists(static label => label.Node.IsActive && label.Text.Length > 0)) silent.Add(name);
            UIMessage.Instance.Hide();
            gamer.Rest();
            gamer.Rest();
        }
        Assert.Equal([], silent);
        Assert.Equal(0, UIWindowManager.Count);
    }

    private static LobbyRequest Buy() => UILobby.Ask(static () => QXClient.ShopBuyResource(100));
}
