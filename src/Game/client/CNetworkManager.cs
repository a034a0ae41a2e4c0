using System.Net;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// The client's one connection. It outlives all modules, and being older than they are it runs first: a task sees the answers
/// of its own frame.
/// </summary>
public sealed class CNetworkManager : Component
{
    private readonly CTechnologyTCP tcp;
    private int sent;

    public CNetworkManager()
    {
        Net = new(OnClientAction);
        Net.Receive(
            [typeof(Down), typeof(BattleDown)], null,
            typeof(QXClient), typeof(KsIapHelper), typeof(AIBotServiceAgent), typeof(MatchValidateServiceAgent));
        tcp = new(Net.Unpack);
    }

    public static CNetworkManager Instance => Made ?? Node.Kept<CNetworkManager>("NetworkManager");

    /// <summary>So many frames were to leave on this connection, the last one included that could not.</summary>
    public static int Sent => Instance.sent;

    public static bool isConnected => Made is { tcp.IsConnected: true };

    /// <summary>Where requests go: <c>Up.Something.Send(Net, …)</c>.</summary>
    public NetworkDefinition Net { get; }

    /// <summary>One of the two is called later, unless another connection replaces this one before.</summary>
    public static void Connect(IPEndPoint host, Action succeed, Action failed) => Instance.tcp.Connect(host, () =>
    {
        Instance.sent = 0;
        succeed();
    }, failed);

    public static void Disconnect() => Made?.tcp.Close();

    /// <summary>The address that this machine has in the connection; empty without one.</summary>
    public static string getLocalIP() => Made?.tcp.LocalAddress ?? "";

    protected override void OnFrame()
    {
        tcp.Event();
        tcp.Pop();
    }

    protected override void OnDestroyed() => tcp.Close();

    [Only] private static CNetworkManager? Made { get; set; }

    private bool OnClientAction(ReadOnlySpan<byte> frame)
    {
        sent++;
        return tcp.Send(frame);
    }
}
