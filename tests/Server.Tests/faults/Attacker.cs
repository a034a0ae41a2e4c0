using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Quorvex.Battle;

namespace Server.Tests;

/// <summary>Somebody with a client of his own who has read the source. He does whatever comes to his mind, the same for each seed.</summary>
/// <param name="own">His own player: he has an account like everybody.</param>
/// <param name="victim">Whom he would like to be.</param>
internal sealed class Attacker(RunningServer server, int seed, Rival own, int victim, int match)
{
    private const int MostHeld = 60;

    private static readonly Operation[] Requests =
        [.. NetworkDefinition.Rows(typeof(Up)).Concat(NetworkDefinition.Rows(typeof(BattleUp))).Select(row => row.Operation)];

    private readonly Random random = new(seed);
    private readonly Queue<TcpClient> held = [];
    private string token = "";

    /// <summary>What he has tried so far.</summary>
    public int Tricks { get; private set; }

    public void Run(CancellationToken end)
    {
        Action[] tricks = [Babble, Speak, Speak, Impersonate, Watch, Flood, Hold, MakeAccounts];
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
        var ears = new NetworkDefinition(static _ => true);
        ears.Receive(Down.NetQueryUnfinishedGameAck, (QXNetQueryUnfinishedGameAck found) => { token = found.Token; });
        Message? heard = null;
        while (heard is null)
        {
            var size = new byte[2];
            link.GetStream().ReadExactly(size);
            var body = new byte[BitConverter.ToUInt16(size)];
            link.GetStream().ReadExactly(body);
            heard = ears.Unpack(body);
        }
        heard.Run();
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

    private static NetworkDefinition Speaker(TcpClient link) => new(frame =>
    {
        link.GetStream().Write(frame);
        return true;
    });

    private static void Read(TcpClient link) => link.GetStream().ReadAtLeast(new byte[4096], 1, throwOnEndOfStream: false);
}
