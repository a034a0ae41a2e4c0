using System.Net;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// The client's one connection. It outlives all modules, and being older than they are it runs first: a task sees the answers
/// of its own frame.
/// </summary>
public sealed class CNetworkManager : Component
{
    private static CNetworkManager? _instance;

    private readonly CTechnologyTCP _tcp;

    public CNetworkManager()
    {
        Net = new(OnClientAction);
        Net.Receive(
            [typeof(Down), typeof(BattleDown)], null,
            typeof(QXClient), typeof(KsIapHelper), typeof(AIBotServiceAgent), typeof(MatchValidateServiceAgent));
        _tcp = new(Net.Unpack);
    }

    public static CNetworkManager Instance => _instance.Live() ?? Create();

    public static bool isConnected => _instance.Live() is { _tcp.IsConnected: true };

    /// <summary>Where requests go: <c>Up.Something.Send(Net, …)</c>.</summary>
    public NetworkDefinition Net { get; }

    /// <summary>One of the two is called later, unless another connection replaces this one before.</summary>
    public static void Connect(IPEndPoint host, Action succeed, Action failed) => Instance._tcp.Connect(host, succeed, failed);

    public static void Disconnect() => _instance.Live()?._tcp.Close();

    /// <summary>The address that this machine has in the connection; empty without one.</summary>
    public static string getLocalIP() => _instance.Live()?._tcp.LocalAddress ?? "";

    protected override void OnFrame()
    {
        _tcp.Event();
        _tcp.Pop();
    }

    protected override void OnDestroyed() => _tcp.Close();

    private static CNetworkManager Create()
    {
        var node = new Node("NetworkManager");
        _instance = node.Add<CNetworkManager>();
        node.Keep();
        return _instance;
    }

    private bool OnClientAction(ReadOnlySpan<byte> frame) => _tcp.Send(frame);
}
