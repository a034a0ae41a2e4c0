using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Server.Tests;

/// <summary>
/// Stands between client and server and passes all frames on, never in the pieces in which they came. At a chosen one it
/// breaks the connection, or keeps it back.
/// </summary>
public sealed class Wire : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly int server;
    private volatile Fault? next;
    private TaskCompletionSource release = new();

    public Wire(int server)
    {
        this.server = server;
        listener.Start();
        _ = Accept();
    }

    public enum Way { ToServer, ToClient }

    public enum Kind
    {
        /// <summary>The frame never arrives.</summary>
        Before,

        /// <summary>Half of it does.</summary>
        Inside,

        /// <summary>It arrives, and nothing after it.</summary>
        After,

        /// <summary>It arrives after <see cref="Release"/>.</summary>
        Late,
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    /// <summary>A frame waits.</summary>
    public bool IsHolding { get; private set; }

    /// <summary>What happens to the next frame that goes this way. Those behind it pass.</summary>
    /// <param name="after">So many pass before it.</param>
    public void Break(Kind kind, Way way, int after = 0) => (release, next) = (new(), new(kind, way) { Before = after });

    public void Release()
    {
        IsHolding = false;
        release.SetResult();
    }

    public void Dispose() => listener.Dispose();

    private async Task Accept()
    {
        try
        {
            while (true)
            {
                var client = await listener.AcceptTcpClientAsync();
                _ = Lead(client);
            }
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The test is over.
        }
    }

    private async Task Lead(TcpClient client)
    {
        var other = new TcpClient { NoDelay = client.NoDelay = true };
        try
        {
            await other.ConnectAsync(IPAddress.Loopback, server);
            if (Equals(other.Client.LocalEndPoint, other.Client.RemoteEndPoint)) throw new SocketException((int)SocketError.ConnectionRefused);
        }
        catch (SocketException)
        {
            // The server is dead at the moment.
            client.Dispose();
            other.Dispose();
            return;
        }
        _ = Pass(client, other, Way.ToServer);
        _ = Pass(other, client, Way.ToClient);
    }

    private async Task Pass(TcpClient from, TcpClient to, Way way)
    {
        var frame = new byte[ushort.MaxValue + 2];
        var leaving = new ByteWriter();
        try
        {
            var (source, target) = (from.GetStream(), to.GetStream());
            while (true)
            {
                await source.ReadExactlyAsync(frame.AsMemory(0, 2));
                var size = 2 + BinaryPrimitives.ReadUInt16LittleEndian(frame);
                await source.ReadExactlyAsync(frame.AsMemory(2, size - 2));
                var fault = next is { } planned && planned.Way == way && planned.Before-- == 0 ? planned.Kind : (Kind?)null;
                if (fault is not null) next = null;
                if (fault == Kind.Late)
                {
                    IsHolding = true;
                    await release.Task;
                }
                if (fault == Kind.After) from.Dispose(); // the answer may come at once
                leaving.Bytes(frame.AsSpan(0, fault switch { Kind.Before => 0, Kind.Inside => size / 2, _ => size }));

                // Several frames leave as one piece, and even a header comes in two.
                if (fault is null && source.DataAvailable) continue;
                var bytes = leaving.Written.ToArray();
                leaving.Truncate(0);
                await target.WriteAsync(bytes.AsMemory(0, Math.Min(1, bytes.Length)));
                await target.WriteAsync(bytes.AsMemory(Math.Min(1, bytes.Length)));
                if (fault is Kind.Before or Kind.Inside or Kind.After) break;
            }
        }
        catch (Exception error) when (error is IOException or ObjectDisposedException or InvalidOperationException)
        {
            // One side has gone, so the other goes, too.
        }
        from.Dispose();
        to.Dispose();
    }

    private sealed record Fault(Kind Kind, Way Way)
    {
        public int Before { get; set; }
    }
}
