using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Core.Tests;
using Quorvex.Server;
using World = Quorvex.Server.World;

namespace Server.Tests;

/// <summary>One player of a server inside the test, on a small sheet of round numbers. It tells what each request changes.</summary>
internal sealed class Till : IDisposable
{
    public const string Start = "2027-01-15 12:00:00";

    /// <summary>The number of what the player gets first.</summary>
    public const int FirstRecord = -1002;

    private readonly ClientStore store = new(SmallSheet.Records);
    private readonly Storage storage = new(":memory:");
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly Socket client, server;
    private readonly Session session;
    private readonly NetworkDefinition net;
    private readonly List<int> sent = [];
    private readonly List<string> answers = [];

    public Till()
    {
        SetTime(Start);
        CoreObjectProxyManager.Instance.getDefaultCoreObject<AutoGen.GameConfig>()!.setAttributes(Fields(SmallSheet.Rules));
        World = new(storage, new(), seed: 1);
        Player = World.NewPlayer();
        Account.setAttributes(Fields(SmallSheet.Account));
        Upkeep.Run(Player, World, Now);
        World.Changes.Keep();

        listener.Start();
        client = new(SocketType.Stream, ProtocolType.Tcp) { ReceiveTimeout = 5000 };
        client.Connect(listener.LocalEndpoint);
        server = listener.AcceptSocket();
        session = new(server, World, new());
        net = new(Run);
        LogIn();
    }

    public World World { get; }
    public Player Player { get; }
    public AutoGen.Account Account => Player.Account;
    public static int Now => (int)Lookups.UnixNow;

    /// <summary>The body of the last answer.</summary>
    public byte[] Last { get; private set; } = [];

    public static void SetTime(string utc) => ClientStore.SetTime(utc);

    /// <summary>The answers with their codes, and after a colon what has changed.</summary>
    public string Ask(Action<NetworkDefinition> request)
    {
        var before = Player.Records.ToDictionary(record => record.Key, record => record.Value.dataSet.Copy());
        answers.Clear();
        request(net);
        return $"{string.Join(", ", answers)}: {string.Join(' ', Differences(before))}";
    }

    public void Dispose()
    {
        client.Dispose();
        server.Dispose();
        listener.Dispose();
        storage.Dispose();
        store.Dispose();
    }

    private static IEnumerable<KeyValuePair<string, CoreValue>> Fields((string Name, CoreValue Value)[] fields) =>
        fields.Select(field => KeyValuePair.Create(field.Name, field.Value));

    private void LogIn()
    {
        var hash = Convert.ToHexStringLower(SHA256.HashData("secret"u8));
        World.Changes.Set(new(Names.Code, $"till:{hash}", Player.ID));
        var answer = Ask(net => Up.NetLogin.Send(net, RequestID.Login, KSGameConfigDataCenter.GConfig.ABVersion,
            """{"deviceID":"till","RCode":"secret"}""", "", "", "", "", "", "", "", ""));
        Assert.StartsWith("221 2", answer, StringComparison.Ordinal);
    }

    private bool Run(ReadOnlySpan<byte> frame)
    {
        var message = session.Net.Unpack(frame[2..])!;
        sent.Clear();
        session.Net.Trace = (_, length) => sent.Add(length);
        session.Run(message, number: 0);
        session.Net.Trace = null;
        session.Flush();
        foreach (var length in sent)
        {
            Last = Receive(Receive(2) is var head ? BinaryPrimitives.ReadUInt16LittleEndian(head) : 0);
            var number = BinaryPrimitives.ReadInt16LittleEndian(Last);
            // Before the code of a league's prize stand place and gold.
            var code = number == Down.NetLeagueGetRewardAck.Number ? 14 : 2;
            answers.Add(number == Down.NetworkSendBillingReceiptAck.Number ? $"{number}" : $"{number} {BinaryPrimitives.ReadInt32LittleEndian(Last.AsSpan(code))}");
        }
        return true;
    }

    private byte[] Receive(int count)
    {
        var bytes = new byte[count];
        for (var at = 0; at < count;)
            at += client.Receive(bytes.AsSpan(at));
        return bytes;
    }

    private IEnumerable<string> Differences(Dictionary<CoreID, FieldTable> before)
    {
        foreach (var gone in before.Keys.Where(id => !Player.Records.ContainsKey(id)))
            yield return $"-{gone.Category}";
        foreach (var (id, record) in Player.Records.Where(record => CoreObjectProxyManager.Instance.getSchema(record.Key.Category) is not null))
        {
            var isNew = !before.TryGetValue(id, out var old);
            if (isNew) yield return $"+{id.Category}";
            foreach (var (field, value) in Changes.Differences(isNew ? new(FieldNames.None) : old!, record))
                yield return Told(field, old is not null && old.TryGetValue(field, out var was) ? was : CoreValue.Null, value);
        }
    }

    /// <summary>Numbers by their change, dates by their distance from now.</summary>
    private static string Told(string field, CoreValue old, CoreValue value) => value.type switch
    {
        CoreValue.Type.Int when value.ToInt32() > 1_000_000_000 => $"{field}=now{value.ToInt32() - Now:+0;-0}",
        CoreValue.Type.Int => $"{field}{value.ToInt32() - old.ToInt32():+0;-0;+0}",
        CoreValue.Type.CoreIDs => field,
        _ => $"{field}={value}",
    };
}
