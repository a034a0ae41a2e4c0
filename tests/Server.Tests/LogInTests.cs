using System.Net.Sockets;
using Quorvex.Server;
using World = Quorvex.Server.World;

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

    /// <summary>All that the lobby asks at each load: one failure would start it anew.</summary>
    [Fact]
    public void The_lobby_opens()
    {
        using var client = Client.InLobby(server);
        NetAsyncOperation[] questions =
        [
            QXClient.MemberLogin(), QXClient.Login(), QXClient.GetPlayerUpdateInfo(), QXClient.GetChestInfo(), QXClient.GetServerTimestamp(),
            QXClient.SeasonRenew(), QXClient.GetShops(AutoGen.EShopType.All), QXClient.GuildChat(EGuildChatOperation.Query, ""),
            QXClient.GuildDonateReceive(), QXClient.RecommendInfo(), QXClient.MailCount(), QXClient.GetLeaderboard(ELeaderboardType.Personal, ELeaderboardLocation.Global),
        ];
        Assert.All(questions, client.Succeed);
        Assert.Equal(ErrorCode.ERROR_DATA_NOT_FOUND, client.Wait(QXClient.MatchInviteNotify()));
    }

    [Fact]
    public void Another_device_takes_over_and_the_first_is_told()
    {
        var told = new List<string>();
        using var client = new Client(server);
        (QXClient.mSocialtype, QXClient.mSocailid) = (SocialIDType.GooglePlayService, client.Device);
        client.LogIn();
        QXClient.Views.Add(new Witness(told));
        using var other = new Rival(server, client.Device);
        Assert.Equal(client.Account.ID.ID, other.Account);
        client.Until(() => told.Count == 2);
        Assert.Equal(["kicked", "INITIAL"], told);
        Assert.False(CNetworkManager.isConnected);
        QXClient.Views.Clear();
    }

    private sealed class Witness(List<string> told) : IClientView
    {
        public System.Collections.IEnumerator? Kicked()
        {
            told.Add("kicked");
            return null;
        }

        public void Load(QXModuleManager.Modules module, BattleOrder? order) => told.Add(module.ToString());
    }

    [Fact]
    public void A_log_in_that_comes_late_from_a_connection_that_is_gone_does_not_end_the_next()
    {
        const string device = "device", code = "code";
        using var client = new Client(server); // for the data sheet
        using var storage = new Storage(Path.Combine(server.Folder, "late.db"));
        var (inbox, arrived) = (new Inbox(), new List<Action>());
        var world = new World(storage, inbox, seed: 1);
        world.Do(() => world.Changes.Set(new(Names.Code, $"{device}:{Secrets.HashOf(code)}", world.Idlers.Make(0).ID)));
        using var listener = new Listener(new(), socket => world.Visitors.Add(new(socket, world, inbox)));
        using TcpClient left = new("127.0.0.1", listener.Ports.Lobby), next = new("127.0.0.1", listener.Ports.Lobby);

        Rival.SendLogIn(Speaker(next), device, code);
        Hear();
        Rival.SendLogIn(Speaker(left), device, code);
        left.Dispose();
        Serve();
        Up.NetPing.Send(Speaker(next));
        Hear();

        static NetworkDefinition Speaker(TcpClient link) => new(frame => link.Client.Send(frame) == frame.Length);

        void Serve()
        {
            inbox.Take(arrived, TimeSpan.FromSeconds(1));
            arrived.ForEach(static work => work());
            arrived.Clear();
            storage.Commit();
            world.Flush();
        }

        void Hear()
        {
            while (!next.Client.Poll(0, SelectMode.SelectRead))
                Serve();
            var header = new byte[2];
            next.GetStream().ReadExactly(header);
            next.GetStream().ReadExactly(new byte[BitConverter.ToUInt16(header)]);
        }
    }

    [Theory]
    [InlineData(Wire.Way.ToServer)]
    [InlineData(Wire.Way.ToClient)]
    public void He_moves_though_the_connection_breaks(Wire.Way way)
    {
        int player;
        string code;
        using (var old = Client.InLobby(server))
        {
            player = old.Account.ID.ID;
            var request = QXClient.applyAccountTransfer();
            old.Succeed(request);
            server.Secrets.Add(code = request.data.Code);
        }
        using var wire = new Wire(server.LobbyPort);
        using var young = new Gamer(server, wire.Port);
        wire.Break(Wire.Kind.Before, way);
        UILobby.Instance!.SetTransferCode(code);
        List<string> read = [];
        young.Client.Hurry(() =>
        {
            if (UIMessage.Instance is { isShown: true } box && box.Node.GetBelow<Label>()?.Text is { } text && !read.Contains(text)) read.Add(text);
            young.Agree();
            return QXClient.Account?.ID.ID == player;
        });
        Assert.Equal([QXLocalization.Get(KSGlobalString.TRANSFER_REPLACES)], read.Except([QXLocalization.Get(KSGlobalString.WAITING)]));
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

    [Fact]
    public void Whoever_takes_his_account_along_reads_so_once_where_he_was()
    {
        using var gamer = new Gamer(server);
        var player = gamer.Client.Account.ID;
        var request = QXClient.applyAccountTransfer();
        gamer.Client.Succeed(request);
        server.Secrets.Add(request.data.Code);
        QXClient.mSocailid = ""; // no platform brings it back
        using var elsewhere = new Rival(server);
        Up.NetBindAccountTransferCode.Send(elsewhere.Net, request.data.Code, PlatformType.ANDROID, $"{Guid.NewGuid():N}", SocialIDType.None, "");
        List<string> read = [];
        gamer.Client.Hurry(() =>
        {
            var text = UIMessage.Instance is { isShown: true } box ? box.Node.GetBelow<Label>()!.Text : "";
            if (text != read.LastOrDefault("")) read.Add(text);
            gamer.Agree();
            return QXClient.Account is { } account && account.ID != player && QXModuleManager.current is not QXInitial;
        });
        Assert.Equal([QXLocalization.Get(KSGlobalString.ACCOUNT_MOVED)], read.Except(["", QXLocalization.Get(KSGlobalString.WAITING)]));
        Assert.Single(read, QXLocalization.Get(KSGlobalString.ACCOUNT_MOVED));
    }
}
