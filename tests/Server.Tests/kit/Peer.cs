using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Server.Tests;

/// <summary>A server that does and says only what a test has it do. It speaks to whoever connected last.</summary>
internal sealed class Peer : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly List<CTechnologyTCP> links = [];
    private readonly ConcurrentQueue<short> heard = [];

    public Peer()
    {
        listener.Start();
        Net = new(Send);
    }

    public NetworkDefinition Net { get; }
    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    /// <summary>How many have connected so far.</summary>
    public int Guests => links.Count;

    public bool Send(ReadOnlySpan<byte> frame) => links[^1].Send(frame);

    /// <summary>True once the next request has come. It has to be this one.</summary>
    public bool Hears(Operation request)
    {
        Accept();
        if (!heard.TryDequeue(out var number)) return false;
        Assert.Equal(request.Number, number);
        return true;
    }

    public void Accept()
    {
        while (listener.Pending())
        {
            links.Add(new(Hear));
            links[^1].Accept(listener.AcceptSocket());
        }
    }

    public void HangUp() => links[^1].Close();

    public void Dispose()
    {
        links.ForEach(link => link.Close());
        listener.Dispose();
    }

    private Message? Hear(ReadOnlySpan<byte> body)
    {
        heard.Enqueue(BinaryPrimitives.ReadInt16LittleEndian(body));
        return null;
    }
}
