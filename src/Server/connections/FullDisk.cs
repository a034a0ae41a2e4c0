using System.Collections.Concurrent;
using System.Collections.Frozen;
using System.Net.Sockets;

namespace Quorvex.Server;

/// <summary>Stands in for the server while it cannot store anything: whoever wants to log in reads that it will be back.</summary>
internal static class FullDisk
{
    private const uint NoDate = uint.MaxValue;

    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(3);

    private static readonly FrozenDictionary<short, Operation> Requests =
        NetworkDefinition.Rows(typeof(Up)).ToFrozenDictionary(row => row.Operation.Number, row => row.Operation);

    /// <summary>Looks again every few seconds. The server comes to the same ports.</summary>
    public static Ports Wait(Func<bool> hasRoom, Ports wanted, Action<Ports> tell, CancellationToken end)
    {
        Log.Error("the disk is full");
        Console.Error.WriteLine("The disk is full. Nobody can play until there is room again.");
        var guests = new ConcurrentQueue<Socket>();
        using var listener = new Listener(wanted, guest =>
        {
            guests.Enqueue(guest);
            Answer(guest);
        });
        var ports = listener.Ports with { Http = wanted.Http };
        tell(ports);
        while (!end.WaitHandle.WaitOne(Pause))
            if (hasRoom()) break;
        // Whoever stayed would never hear of the server.
        listener.Dispose();
        foreach (var guest in guests)
            guest.Dispose();
        return ports;
    }

    private static void Answer(Socket socket)
    {
        CTechnologyTCP link = null!;
        var net = new NetworkDefinition(frame => link.Send(frame));
        link = new(body =>
        {
            if (Requests.TryGetValue(new ByteReader(body).Int16(), out var request) && Answers.To(request) is { } answer && Answers.HasCode(answer))
                answer.SendBlank(net, ErrorCode.ERROR_SERVER_MAINTENANCE, Answers.Shared(request), NoDate);
            return null;
        })
        {
            EndsOnBrokenBody = true,
        };
        link.Accept(socket);
    }
}
