using System.Text.Json;

namespace Quorvex.Server;

/// <summary>
/// One thread owns all state: it takes the messages that have come, runs them, stores what they changed, and only then
/// lets the answers go.
/// </summary>
public sealed class GameServer : IDisposable
{
    private readonly Inbox inbox = new();
    private readonly Storage storage;
    private readonly World world;

    private GameServer(ServerOptions options)
    {
        storage = new(Path.Combine(options.Data, "accounts.db"));
        world = new(storage, inbox, options.Seed, options.Pace);
        world.Cast.Begin();
        if (world.Matches.Records.IsEmpty) new Duels(world.Matches).Play();
        else Task.Run(() => world.Matches.Content);
    }

    /// <summary>Serves until the standard input closes: whoever started the server holds it open.</summary>
    public static int Run(ServerOptions options)
    {
        using var folder = DataFolder.Open(options.Data);
        if (folder.Neighbour is { } running)
        {
            Console.WriteLine(running);
            return 0;
        }
        using var time = new ShiftedTime(options.TimeOffset);
        Lookups.Clock = time;
        LoadSheet();
        using var server = new GameServer(options);
        using var listener = new Listener(options.Ports, socket => new Session(socket, server.world, server.inbox).Start());
        var ports = JsonSerializer.Serialize(listener.Ports);
        server.world.Ports = listener.Ports;
        folder.Tell(ports);
        Console.WriteLine(ports);
        new Thread(server.WaitForEnd) { IsBackground = true }.Start();
        server.Serve();
        return 0;
    }

    public void Dispose() => storage.Dispose();

    private static void LoadSheet()
    {
        var sheet = ContentFolder.PathOf(ContentFolder.DataSheet);
        if (!File.Exists(sheet) || !CoreObjectProxyManager.Instance.loadBinary(File.ReadAllBytes(sheet)))
            throw new ServerException($"{sheet} is missing or damaged");
    }

    private void Serve()
    {
        var arrived = new List<Action>();
        while (inbox.Take(arrived, world.Matches.UntilDue))
        {
            foreach (var work in arrived)
                work();
            arrived.Clear();
            world.Matches.Work();
            storage.Commit();
            world.Flush();
        }
    }

    private void WaitForEnd()
    {
        while (Console.In.Read() >= 0) { }
        inbox.Stop();
    }
}
