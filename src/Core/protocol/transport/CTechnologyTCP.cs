using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Quorvex;

/// <summary>
/// One end's connection: it cuts the stream into frames and decodes them on the socket's threads. What they bring waits in
/// two queues until the owner's thread runs it. Servers bind accepted sockets and take the messages as they come.
/// </summary>
public sealed class CTechnologyTCP(CTechnologyTCP.UnpackBody unpack)
{
    /// <summary>Decodes a body on the receiving thread; none when nobody receives its operation.</summary>
    public delegate Message? UnpackBody(ReadOnlySpan<byte> body);

    /// <summary>So much of a queue runs in one frame at most.</summary>
    private const int packetNum = 1000;

    private const int BufferSize = 65536;
    private const int LongestSend = 3000;

    private readonly ConcurrentQueue<Message> queue = new();
    private readonly ConcurrentQueue<Action> eventQueue = new();
    private Link? client;
    private int attempts;

    /// <summary>Empty without a connection.</summary>
    public string LocalAddress
    {
        get
        {
            try
            {
                return (client?.Socket.LocalEndPoint as IPEndPoint)?.Address.ToString() ?? "";
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                return "";
            }
        }
    }

    /// <summary>Asks a socket itself, for up to a millisecond. One that can be read but has nothing to read was closed by the other end.</summary>
    public static bool IsOpen(Socket socket)
    {
        try
        {
            return socket.Connected && !(socket.Poll(1000, SelectMode.SelectRead) && socket.Available == 0);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The receiving thread has closed it meanwhile.
            return false;
        }
    }

    /// <summary>Turns false when this end closes, and in <see cref="Event"/> after the other end did: an answer never loses against the close behind it.</summary>
    public bool IsConnected { get; private set; }

    /// <summary>Takes the messages on the receiving thread, instead of the queue.</summary>
    public Action<Message>? Received { get; init; }

    /// <summary>Called on the receiving thread after the last message of a connection.</summary>
    public Action? Ended { get; init; }

    /// <summary>A server does not listen to anybody who speaks wrongly.</summary>
    public bool EndsOnBrokenBody { get; init; }

    /// <summary>Starts connecting. One of the two is called in <see cref="Event"/>, unless a later call or a close replaced this one.</summary>
    public void Connect(IPEndPoint host, Action succeed, Action failed)
    {
        attempts++;
        try
        {
            var socket = new Socket(host.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
            _ = Connect(Prepare(socket), host, attempts, succeed, failed);
        }
        catch (SocketException error)
        {
            Log.Error($"[CTechnologyBase] failed to connect={error.Message}");
            failed();
        }
    }

    /// <summary>Takes over an accepted socket.</summary>
    public void Accept(Socket socket)
    {
        client = new(Prepare(socket));
        IsConnected = true;
        _ = Receive(client);
    }

    /// <summary>Sends all bytes before it returns. After a failure the connection is closed, for part of a frame may be gone.</summary>
    public bool Send(ReadOnlySpan<byte> frame)
    {
        if (client is not { } link)
        {
            Log.Warning("[CTechnologyBase] failed to send, no socket connected");
            return false;
        }
        try
        {
            while (frame.Length > 0)
                frame = frame[link.Socket.Send(frame)..];
            return true;
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            Log.Error($"[CTechnologyBase] failed to send={error.Message}");
            link.Socket.Dispose();
            return false;
        }
    }

    /// <summary>Messages that have arrived still run.</summary>
    public void Close()
    {
        attempts++;
        client?.Close();
        client = null;
        IsConnected = false;
    }

    /// <summary>Runs what became of the connecting.</summary>
    public void Event()
    {
        if (client is { HasEnded: true } && queue.Count <= packetNum)
            IsConnected = false;
        for (var left = packetNum; left > 0 && eventQueue.TryDequeue(out var result); left--)
        {
            try
            {
                result();
            }
            catch (Exception error)
            {
                Log.Error($"OnEvent {error}");
            }
        }
    }

    /// <summary>Runs the messages. One that fails ends the call; those behind it wait for the next.</summary>
    public void Pop()
    {
        for (var left = packetNum; left > 0 && queue.TryDequeue(out var message); left--)
            message.Run();
    }

    private static Socket Prepare(Socket socket)
    {
        socket.NoDelay = true;
        socket.SendBufferSize = socket.ReceiveBufferSize = BufferSize;
        socket.SendTimeout = LongestSend;
        return socket;
    }

    private async Task Connect(Socket socket, IPEndPoint host, int attempt, Action succeed, Action failed)
    {
        try
        {
            await socket.ConnectAsync(host).ConfigureAwait(false);
            // While a server of this machine is down, the system may lend its port to the caller, who then reaches himself.
            if (Equals(socket.LocalEndPoint, socket.RemoteEndPoint)) throw new SocketException((int)SocketError.ConnectionRefused);
        }
        catch (SocketException error)
        {
            socket.Dispose();
            Log.Warning($"client connect fail: {error.Message}");
            eventQueue.Enqueue(() =>
            {
                if (attempt == attempts) failed();
            });
            return;
        }
        Log.Write($"client connected to server {host.Address}(Port: {host.Port})");
        var link = new Link(socket);
        eventQueue.Enqueue(() => Adopt(link, attempt, succeed));
        await Receive(link).ConfigureAwait(false);
    }

    private void Adopt(Link link, int attempt, Action succeed)
    {
        if (attempt != attempts)
        {
            link.Close();
            return;
        }
        client?.Close();
        client = link;
        IsConnected = true;
        succeed();
    }

    private async Task Receive(Link link)
    {
        var header = new byte[2];
        var body = new byte[ushort.MaxValue];
        try
        {
            while (await Fill(link.Socket, header).ConfigureAwait(false))
            {
                int size = BinaryPrimitives.ReadUInt16LittleEndian(header);
                if (size == 0 && !EndsOnBrokenBody) continue;
                if (!await Fill(link.Socket, body.AsMemory(0, size)).ConfigureAwait(false)) break;
                // What comes after this end closed would run in the middle of the next connection.
                if (link.IsClosed || (!Recv(body.AsSpan(0, size)) && EndsOnBrokenBody)) break;
            }
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The connection is gone, whoever ended it.
        }
        link.Socket.Dispose();
        link.HasEnded = true;
        Ended?.Invoke();
    }

    private static async ValueTask<bool> Fill(Socket socket, Memory<byte> room)
    {
        while (room.Length > 0)
        {
            var count = await socket.ReceiveAsync(room).ConfigureAwait(false);
            if (count == 0) return false;
            room = room[count..];
        }
        return true;
    }

    /// <summary>False for a body that cannot be read.</summary>
    private bool Recv(ReadOnlySpan<byte> body)
    {
        try
        {
            if (unpack(body) is not { } message) return true;
            if (Received is { } receive) receive(message);
            else queue.Enqueue(message);
            return true;
        }
        catch (Exception error)
        {
            var operation = body.Length < 2 ? -1 : BinaryPrimitives.ReadInt16LittleEndian(body);
            Log.Error($"socket receive content fail, operation {operation}, exception {error.Message}");
            return false;
        }
    }

    private sealed class Link(Socket socket)
    {
        private volatile bool hasEnded, isClosed;

        public Socket Socket => socket;
        public bool HasEnded { get => hasEnded; set => hasEnded = value; }
        public bool IsClosed => isClosed;

        /// <summary>Says good-bye first, or bytes under way to the other end could be lost.</summary>
        public void Close()
        {
            isClosed = true;
            try
            {
                if (socket.Connected) socket.Shutdown(SocketShutdown.Both);
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                // It was closed already.
            }
            socket.Dispose();
        }
    }
}
