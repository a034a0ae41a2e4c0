using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>Somebody with a client of his own who has read the source. He does whatever comes to his mind, the same for each seed.</summary>
/// <param name="own">His own player: he has an account like everybody.</param>
/// <param name="victim">Whom he would like to be.</param>
internal sealed class Attacker(RunningServer server, int seed, Rival own, int victim, int match)
{
    private const int MostHeld = 60, Diamonds = 561020001, Everywhere = 40000001;

    private static readonly Operation[] Requests =
        [.. NetworkDefinition.Rows(typeof(Up)).Concat(NetworkDefinition.Rows(typeof(BattleUp))).Select(row => row.Operation)];

    private readonly Random random = new(seed);
    private readonly Queue<TcpClient> held = [];
    private string token = "";

    /// <summary>What he has tried so far.</summary>
    public int Tricks { get; private set; }

    public void Run(CancellationToken end) => Run(end, Babble, Speak, Speak, Impersonate, Watch, Flood, Hold, HoldWeb, MakeAccounts, Settle, KeepLinks, Cheat);

    /// <summary>Only these.</summary>
    public void Run(CancellationToken end, params Action[] tricks)
    {
        for (; !end.IsCancellationRequested; Tricks++)
        {
            try
            {
                tricks[random.Next(tricks.Length)]();
            }
            catch (Exception error) when (error is IOException or SocketException)
            {
                // The server has had enough of him. He comes back.
            }
        }
        while (held.TryDequeue(out var one))
            one.Dispose();
    }

    /// <summary>Frames of the right form with anything in them.</summary>
    private void Babble()
    {
        using var link = Connect();
        for (var i = random.Next(20); i >= 0; i--)
        {
            var frame = new byte[random.Next(4, 300)];
            random.NextBytes(frame);
            BitConverter.TryWriteBytes(frame, (ushort)(random.Next(10) == 0 ? random.Next(65536) : frame.Length - 2));
            BitConverter.TryWriteBytes(frame.AsSpan(2), Requests[random.Next(Requests.Length)].Number);
            link.GetStream().Write(frame);
        }
    }

    /// <summary>Real requests of his own player, with the numbers of others in them.</summary>
    private void Speak()
    {
        using var link = Connect(server.LobbyPort);
        var net = Speaker(link);
        own.SendLogIn(net);
        for (var i = random.Next(100); i >= 0; i--)
            Requests[random.Next(Requests.Length)].SendBlank(
                net, Number(), (short)random.Next(100), (byte)random.Next(10), random.Next(2) == 0, "mine now", (List<int>)[victim, Number()], new CoreID("Account", victim),
                (CoreID[])[new("CardEntity", victim)], (Dictionary<int, int>)new() { [victim] = Number() });
        Read(link);
    }

    /// <summary>Whatever he was given for himself he shows as if it were the victim's.</summary>
    private void Impersonate()
    {
        using var link = Connect(server.BattlePort);
        var net = Speaker(link);
        Up.NetMatchCheckIn.Send(net, victim, match, token);
        Up.SetPlayerName.Send(net, "stolen");
        Up.NetSale.Send(net, new() { [new("ItemEntity", victim)] = 1 });
        Up.NetMatchStart.Send(net);
        Read(link);
    }

    /// <summary>Asks for a token, as spectators do.</summary>
    private void Watch()
    {
        using var link = Connect(server.LobbyPort);
        var net = Speaker(link);
        own.SendLogIn(net);
        Up.NetQueryUnfinishedGame.Send(net, match, KSGameConfigDataCenter.GConfig.ABVersion);
        Hear(link, ears => ears.Receive(Down.NetQueryUnfinishedGameAck, (QXNetQueryUnfinishedGameAck found) => { token = found.Token; }));
    }

    /// <summary>Plays in a match what his game would not let him: cards that cost nothing, into the other half, as fast as turns go.</summary>
    internal void Cheat()
    {
        QXNetGameServerInfo found = default;
        using (var lobby = Connect(server.LobbyPort))
        {
            var net = Speaker(lobby);
            own.SendLogIn(net);
            Up.NetQueryUnfinishedGame.Send(net, 0, KSGameConfigDataCenter.GConfig.ABVersion);
            Up.NetMatchRequest.Send(net, KSGameConfigDataCenter.GConfig.ABVersion, MatchType.NormalGame, RequestID.MatchRequest);
            Hear(lobby, ears =>
            {
                ears.Receive(Down.NetMatchedAck, (QXNetGameServerInfo match) => { found = match; });
                ears.Receive(Down.NetQueryUnfinishedGameAck, (QXNetQueryUnfinishedGameAck match) => { found = new(match.Host, match.Port, match.Token, match.MatchID); });
            }, () => found.MatchID != 0);
        }
        using var field = Connect(server.BattlePort);
        var speaker = Speaker(field);
        Up.NetMatchCheckIn.Send(speaker, own.Account, found.MatchID, found.Token);
        Up.NetMatchStart.Send(speaker);
        var card = new KSLSAction { ActionType = KSLSAction.CardDeploy, HasCard = true, CardIndex = QXBattleCardSystem.AMBUSH_CARD_INDEX, GridIndex = new(9, 27) };
        for (var sent = 0; sent < 1200; Thread.Sleep(250))
            BattleUp.NetSendAction.Send(speaker, new([.. Enumerable.Range(0, 30).Select(_ => card.Transform(sent++))]));
    }

    /// <summary>A new account takes all the room that it can: a guild, a place among the victim's friends, an order, a match, a question.</summary>
    internal void Settle()
    {
        var (device, code) = ($"{seed} {Tricks}", "");
        using (var login = Connect(server.LoginPort))
        {
            Up.NetGetRCode.Send(Speaker(login), device, "", SocialIDType.GooglePlayService, "");
            Hear(login, ears => ears.Receive(Down.NetGetRCodeAck, (string given, ErrorCode _, uint _) => { code = given; }));
        }
        using var lobby = Connect(server.LobbyPort);
        var net = Speaker(lobby);
        Rival.SendLogIn(net, device, code);
        Up.NetGuildCreate.Send(net, 0, $"{seed}/{Tricks}", "GF_1", "GB_1", "", AutoGen.EGuildAllowWay.AutoAllow, 0, Everywhere);
        Up.NetRecommendSet.Send(net, victim, "");
        Up.NetBuyShopNTDItem.Send(net, AutoGen.EShopType.Stone, Diamonds, 1);
        Up.NetMatchRequest.Send(net, KSGameConfigDataCenter.GConfig.ABVersion, MatchType.NormalGame, RequestID.MatchRequest);
        Up.NetMatchInvite.Send(net, KSGameConfigDataCenter.GConfig.ABVersion, AutoGen.EGameType.NonMatchGame, victim);
        Hear(lobby, static ears => ears.Receive(Down.NetMatchInviteAck, static (ErrorCode _, AutoGen.EGameType _, int _, string _, AutoGen.EAccountStatus _) => { }));
    }

    /// <summary>Asks for whatever takes long to reckon, as often as he may.</summary>
    internal void Nag()
    {
        var version = KSGameConfigDataCenter.GConfig.ABVersion;
        using var link = Connect(server.LobbyPort);
        var net = Speaker(link);
        own.SendLogIn(net);
        _ = link.GetStream().CopyToAsync(Stream.Null).ContinueWith(static end => end.Exception, TaskScheduler.Default);
        // A little less than the server allows.
        for (var time = Stopwatch.StartNew(); time.ElapsedMilliseconds < 10_000; Thread.Sleep(5))
            switch (random.Next(6))
            {
                case 0: Up.NetGetGameRecordList.Send(net, GameRecordListType.Global, random.Next(10), version); break;
                case 1: Up.NetGetPlayerDetail.Send(net, victim); break;
                case 2: Up.NetSearchGuild.Send(net, 0, "a"); break;
                default: Up.NetLeaderboardGet.Send(net, (ELeaderboardType)random.Next(4), (ELeaderboardLocation)random.Next(2)); break;
            }
    }

    private void KeepLinks()
    {
        using var web = Connect(server.HttpPort);
        for (var i = 0; i < 50; i++)
        {
            var link = $$"""{"longDynamicLink":"https://{{seed}}/{{Tricks}}/{{i}}"}""";
            web.GetStream().Write(Encoding.ASCII.GetBytes($"POST /v1/shortLinks HTTP/1.1\r\nHost: x\r\nContent-Type: application/json\r\nContent-Length: {link.Length}\r\n\r\n{link}"));
        }
        Read(web);
    }

    private void HoldWeb()
    {
        for (var i = 0; i < 20; i++)
            held.Enqueue(Connect(server.HttpPort));
        while (held.Count > MostHeld)
            held.Dequeue().Dispose();
    }

    private void Flood()
    {
        using var link = Connect();
        var net = Speaker(link);
        if (random.Next(2) == 0) own.SendLogIn(net);
        KSLSActionList emotes = new([.. Enumerable.Range(0, 120).Select(i => KSEmoteAction.Create(new(0), 1, 0).Transform(i))]);
        for (var time = Stopwatch.StartNew(); time.ElapsedMilliseconds < 200;)
            if (random.Next(2) == 0) BattleUp.NetSendAction.Send(net, emotes);
            else Up.NetRedisLog.Send(net, new('x', 400), victim, 1, "", "", "", "", "", 1, 1);
    }

    /// <summary>Connections that say nothing.</summary>
    private void Hold()
    {
        held.Enqueue(Connect());
        if (held.Count > MostHeld) held.Dequeue().Dispose();
    }

    private void MakeAccounts()
    {
        using var link = Connect(server.LoginPort);
        var net = Speaker(link);
        for (var i = 0; i < 6; i++)
            Up.NetGetRCode.Send(net, $"{seed} {Tricks} {i}", "", SocialIDType.GooglePlayService, "");
        Read(link);
    }

    private int Number() => random.Next(4) switch { 0 => victim, 1 => match, 2 => random.Next(-2000, 2000), _ => int.MinValue + random.Next(int.MaxValue) };

    private TcpClient Connect(int port = 0)
    {
        var link = new TcpClient { SendTimeout = 1000, ReceiveTimeout = 1000 };
        link.Connect(IPAddress.Loopback, port != 0 ? port : random.Next(3) switch { 0 => server.LoginPort, 1 => server.LobbyPort, _ => server.BattlePort });
        return link;
    }

    private static NetworkDefinition Speaker(TcpClient link)
    {
        var stream = link.GetStream();
        return new(frame =>
        {
            stream.Write(frame);
            return true;
        });
    }

    /// <summary>Waits until something has come that somebody listens to.</summary>
    private static void Hear(TcpClient link, Action<NetworkDefinition> listen, Func<bool>? isEnough = null)
    {
        var ears = new NetworkDefinition(static _ => true);
        listen(ears);
        for (Message? heard = null; heard is null || isEnough?.Invoke() == false; heard?.Run())
        {
            var size = new byte[2];
            link.GetStream().ReadExactly(size);
            var body = new byte[BitConverter.ToUInt16(size)];
            link.GetStream().ReadExactly(body);
            heard = ears.Unpack(body);
        }
    }

    private static void Read(TcpClient link) => link.GetStream().ReadAtLeast(new byte[4096], 1, throwOnEndOfStream: false);
}
