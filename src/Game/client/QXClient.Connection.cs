/*
 * Keeps the client's connection to a server: looks up names, connects, disconnects and moves from
 * one server to another. Reconnect starts CoReconnect as a task, which calls GetHostAddress, then
 * Disconnect if another server is still connected, then Connect. The static journey field holds
 * the move in force; a task that finds a different one there gives way and fails its own callers.
 * CurrentServer takes the wanted status only once a move has succeeded, so Connect by itself
 * leaves it alone.
 */
using System.Net;
using System.Net.Sockets;

namespace Quorvex.Game;

/// <summary>The way to a server.</summary>
public static partial class QXClient
{
    private static AsyncEvent<IPEndPoint>? aGetHostAddress = new(AsyncEventSimple.Attribute.NO_CONNECTION_ERROR);
    private static AsyncEventSimple? aConnect = new(AsyncEventSimple.Attribute.NO_CONNECTION_ERROR);
    private static AsyncEventSimple? aDisconnect = new(AsyncEventSimple.Attribute.NO_CONNECTION_ERROR);

    /// <summary>
    /// Null from the start of Connect until the connection stands, so a failed attempt cannot pass
    /// for an open one.
    /// </summary>
    private static IPEndPoint? currentHost;
    private static Journey? journey;
    private static int lookups;

    /// <summary>The kind of server that the open connection leads to.</summary>
    public static ConnectionStatus CurrentServer { get; private set; }

    /// <summary>Looks up a name, newer addresses first.</summary>
    public static NetAsyncOperation<IPEndPoint> GetHostAddress(string host, int port)
    {
        _ = Resolve(host, port, ++lookups);
        return Ask(ref aGetHostAddress, true);
    }

    /// <summary>Opens a connection in place of the one that there is.</summary>
    public static NetAsyncOperation Connect(IPEndPoint endPoint)
    {
        currentHost = null;
        var waiting = Ask(ref aConnect, true);
        CNetworkManager.Connect(endPoint, () =>
        {
            (currentHost, openQuestions) = (endPoint, 0);
            opened.Clear();
            // Set last, because it tells the waiting caller that the connection is ready; the host
            // and the counters must be renewed by then.
            aConnect!.error = ErrorCode.SUCCEED;
        }, static () => aConnect!.error = ErrorCode.FAILED);
        return waiting;
    }

    public static NetAsyncOperation Disconnect()
    {
        var waiting = Ask(ref aDisconnect, true);
        CNetworkManager.Disconnect();
        // No answer from the server is awaited: the request is settled within the same call.
        Settle(aDisconnect);
        (currentHost, CurrentServer) = (null, ConnectionStatus.DISCONNECT);
        return waiting;
    }

    public static NetAsyncOperation Reconnect(QXNetGameServerInfo info)
    {
        Log.Write($"Connect to {info.Host}:{info.Port}");
        return Reconnect(info.Host, info.Port, info.Status);
    }

    /// <summary>Sees to it that the connection leads there. One that does so already stays, and one that is being made is shared.</summary>
    public static NetAsyncOperation Reconnect(string host, int port, ConnectionStatus status)
    {
        // Callers who share a journey still get a request each. A journey to another host or port
        // replaces the running one, whose callers then get FAILED.
        var request = new AsyncEventSimple(AsyncEventSimple.Attribute.NO_CONNECTION_ERROR);
        if (journey is { } running && running.IsTo(host, port)) running.Join(request, status);
        else QXClientBehaviour.Instance.StartTask(CoReconnect(journey = new(host, port, status, request)));
        return AsyncWait(request);
    }

    /// <summary>The server has logged the player out, and he has not yet been told.</summary>
    public static bool UserKicked { get; private set; }

    /// <summary>
    /// Clearing journey also concerns a CoReconnect under way: at its next check it finds that the
    /// journey is no longer its own, stops, and fails its callers in the finally block.
    /// </summary>
    private static void ForgetConnection()
    {
        // Answers are decoded by the data sheet, which may be about to go.
        CNetworkManager.Disconnect();
        (currentHost, journey, CurrentServer, UserKicked) = (null, null, ConnectionStatus.INITIAL, false);
    }

    private static void NetUserKickAck()
    {
        UserKicked = true;
        QXClientBehaviour.Instance.StartTask(ShowUserKickMessage());
    }

    private static IEnumerator ShowUserKickMessage()
    {
        try
        {
            // The views are copied because their list may change while one of them shows its
            // message. They are asked one after another, and Load is reached only when the loop
            // runs to its end, not when the task is ended early.
            foreach (var view in Views.ToArray())
                yield return view.Kicked();
        }
        finally
        {
            // A change of modules ends this task, too.
            UserKicked = false;
        }
        Load(QXModuleManager.Modules.INITIAL);
    }

    private static IEnumerator CoReconnect(Journey own)
    {
        try
        {
            var address = GetHostAddress(own.Host, own.Port);
            yield return address;
            // Another Reconnect or ForgetConnection may have changed journey during the wait.
            // Leaving here still runs the finally block.
            if (journey != own) yield break;
            if (address.isError)
            {
                own.End(address.error);
                yield break;
            }
            if (currentHost is not null && CNetworkManager.isConnected)
            {
                // Two names can lead to the same address and port. Then only the status changes
                // and the connection stays open.
                if (currentHost.Equals(address.data))
                {
                    CurrentServer = own.Status;
                    own.End(ErrorCode.SUCCEED);
                    yield break;
                }
                yield return Disconnect();
            }
            var connect = Connect(address.data!);
            yield return connect;
            if (journey != own) yield break;
            if (!connect.isError) CurrentServer = own.Status;
            own.End(connect.error);
        }
        finally
        {
            // Another way may have been taken meanwhile.
            if (journey == own) journey = null;
            else own.End(ErrorCode.FAILED);
        }
    }

    private static async Task Resolve(string host, int port, int lookup)
    {
        IPAddress[] found = [];
        try
        {
            // What follows the await may run on another thread, so the shared request is touched
            // only inside the posted callback. A failed lookup leaves the array empty, which ends
            // in FAILED.
            found = await Dns.GetHostAddressesAsync(host).ConfigureAwait(false);
        }
        catch (Exception error) when (error is SocketException or ArgumentException)
        {
            Log.Warning($"{host} was not found: {error.Message}");
        }
        var best = found.FirstOrDefault(address => address.AddressFamily == AddressFamily.InterNetworkV6)
            ?? found.FirstOrDefault(address => address.AddressFamily == AddressFamily.InterNetwork);
        Engine.Post(() =>
        {
            // Only the latest lookup may answer: with 1 and 2 under way, the result of 1 finds
            // lookups at 2 and is dropped.
            if (lookup != lookups) return;
            if (best is not null) aGetHostAddress!.data = new(best, port);
            aGetHostAddress!.error = best is null ? ErrorCode.FAILED : ErrorCode.SUCCEED;
        });
    }

    /// <summary>A reconnection under way, and all who wait for it.</summary>
    private sealed class Journey(string host, int port, ConnectionStatus status, AsyncEventSimple first)
    {
        private readonly List<AsyncEventSimple> requests = [first];

        public string Host => host;
        public int Port => port;
        public ConnectionStatus Status { get; private set; } = status;

        public bool IsTo(string otherHost, int otherPort) => (host, port) == (otherHost, otherPort);

        /// <summary>
        /// The last caller's status counts for all who share the journey, because CurrentServer can
        /// hold only one.
        /// </summary>
        public void Join(AsyncEventSimple request, ConnectionStatus status)
        {
            requests.Add(request);
            Status = status;
        }

        public void End(ErrorCode code)
        {
            foreach (var request in requests)
                request.error = code;
        }
    }
}
