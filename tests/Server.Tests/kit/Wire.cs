using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Server.Tests;

/// <summary>
/// Stands between client and server and passes all frames on, in small pieces. At a chosen one it breaks the connection, or
/// keeps it back.
/// </summary>
public sealed class Wire : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly int server;
    private readonly TaskCompletionSource release = new();
    private volatile Fault? next;

    public Wire(int server)
    {
        this.server = server;
        listener.Start();
        _ = Accept();
    }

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

    /// <summary>What happens to the next frame with this operation, whichever way it goes. The one after passes.</summary>
    public void Break(Kind kind, int operation) => next = new(kind, operation);

    /// <summary>A frame waits.</summary>
    public bool IsHolding { get; private set; }

    public void Release() => release.SetResult();

    public void Dispose() => listener.Dispose();

    private async Task Accept()
    {
        try
        {
            while (true)
            {
                var client = await listener.AcceptTcpClientAsync();
                var other = new TcpClient { NoDelay = client.NoDelay = true };
                await other.ConnectAsync(IPAddress.Loopback, server);
                _ = Pass(client, other);
                _ = Pass(other, client);
            }
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The test is over.
        }
    }

    private async Task Pass(TcpClient from, TcpClient to)
    {
        var frame = new byte[ushort.MaxValue + 2];
        try
        {
            var (source, target) = (from.GetStream(), to.GetStream());
            while (true)
            {
                await source.ReadExactlyAsync(frame.AsMemory(0, 2));
                var size = BinaryPrimitives.ReadUInt16LittleEndian(frame);
                await source.ReadExactlyAsync(frame.AsMemory(2, size));
                var fault = next is { } planned && planned.Operation == BinaryPrimitives.ReadInt16LittleEndian(frame.AsSpan(2)) ? planned : null;
                if (fault is not null) next = null;
                if (fault?.Kind == Kind.Late)
                {
                    IsHolding = true;
                    await release.Task;
                }
                if (fault?.Kind == Kind.Before) break;

                // The header comes in two pieces, too.
                var left = fault?.Kind == Kind.Inside ? (size + 2) / 2 : size + 2;
                await target.WriteAsync(frame.AsMemory(0, 1));
                await target.WriteAsync(frame.AsMemory(1, left - 1));
                if (fault?.Kind is Kind.Inside or Kind.After) break;
            }
        }
        catch (Exception error) when (error is IOException or ObjectDisposedException or InvalidOperationException)
        {
            // One side has gone, so the other goes, too.
        }
        from.Dispose();
        to.Dispose();
    }

    private sealed record Fault(Kind Kind, int Operation);
}
