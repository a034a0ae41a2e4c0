using System.Net;
using System.Net.Sockets;

namespace Quorvex.Server;

/// <summary>Accepts connections of this machine only.</summary>
public sealed class Listener : IDisposable
{
    private const int Waiting = 100;

    private readonly Socket login, lobby, battle;

    public Listener(Ports ports, Action<Socket> accept)
    {
        login = Open(ports.Login, accept);
        lobby = Open(ports.Lobby, accept);
        battle = Open(ports.Battle, accept);
        Ports = new(PortOf(login), PortOf(lobby), PortOf(battle));
    }

    public Ports Ports { get; }

    /// <summary>The same ports, but for those that another program has taken.</summary>
    public static Ports WhereFree(Ports ports) => new(Free(ports.Login), Free(ports.Lobby), Free(ports.Battle), Free(ports.Http));

    public void Dispose()
    {
        login.Dispose();
        lobby.Dispose();
        battle.Dispose();
    }

    private static int Free(int port)
    {
        try
        {
            using var trial = new TcpListener(IPAddress.Loopback, port);
            trial.Start();
            return port;
        }
        catch (SocketException)
        {
            return 0;
        }
    }

    private static int PortOf(Socket socket) => ((IPEndPoint)socket.LocalEndPoint!).Port;

    private static Socket Open(int port, Action<Socket> accept)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            // The library lets a killed server come back at once. Its option to reuse an address would let two servers share a port.
            socket.Bind(new IPEndPoint(IPAddress.Loopback, port));
            socket.Listen(Waiting);
        }
        catch (SocketException error)
        {
            socket.Dispose();
            throw new ServerException($"port {port}: {error.Message}");
        }
        _ = Accept(socket, accept);
        return socket;
    }

    private static async Task Accept(Socket socket, Action<Socket> accept)
    {
        while (true)
        {
            Socket guest;
            try
            {
                guest = await socket.AcceptAsync().ConfigureAwait(false);
            }
            catch (Exception error) when (error is ObjectDisposedException or SocketException { SocketErrorCode: SocketError.OperationAborted })
            {
                return;
            }
            catch (SocketException error)
            {
                Log.Warning($"a connection was not accepted: {error.Message}");
                continue;
            }
            try
            {
                accept(guest);
            }
            catch (Exception error)
            {
                // The next one may have more luck.
                Log.Exception(error);
                guest.Dispose();
            }
        }
    }
}
