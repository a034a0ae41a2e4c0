using System.Text.Json;

namespace Quorvex.Server;

/// <summary>
/// One thread owns all state: it takes the messages that have come, runs them, stores what they changed, and only then
/// lets the answers go.
/// </summary>
public sealed class GameServer : IDisposable
{
    private readonly Inbox inbox = new();
    private readonly Copies copies;
    private readonly Storage storage;
    private readonly World world;
    private readonly GuildLife life;

    private GameServer(ServerOptions options)
    {
        var file = Path.Combine(options.Data, "accounts.db");
        copies = new(file);
        storage = Rescue.Open(file, copies);
        world = new(storage, inbox, options.Seed, options.Pace);
        world.Cast.Begin();
        world.Do(() => GuildSeed.Begin(world));
        life = new(world);
        Task.Run(() => world.Matches.Content);
        new Duels(world.Matches).Play();
    }

    /// <summary>Serves until the standard input closes: whoever started the server holds it open.</summary>
    public static int Run(ServerOptions options)
    {
        Answers.Check();
        Session.Check();
        var end = new CancellationTokenSource();
        new Thread(() => WaitForEnd(end)) { IsBackground = true }.Start();
        using var folder = DataFolder.Open(options.Data, end.Token);
        if (folder is null) return 0;
        using var time = new ShiftedTime(options.TimeOffset);
        Lookups.Clock = time;
        LoadSheet();
        var wanted = options.Ports ?? Listener.WhereFree(folder.LastPorts);
        var country = KSGameConfigDataCenter.GConfig.DefaultCountryCode ?? "";
        var opening = Task.Run(() => new ContentServer(wanted.Http, country));
        if (!folder.HasRoom()) wanted = FullDisk.Wait(folder.HasRoom, wanted with { Http = opening.GetAwaiter().GetResult().Port }, Tell, end.Token);
        if (end.IsCancellationRequested) return 0;
        using var server = new GameServer(options);
        using var content = opening.GetAwaiter().GetResult();
        content.Open(new(server.world, server.inbox));
        using var listener = new Listener(wanted, socket => server.world.Visitors.Add(new(socket, server.world, server.inbox)));
        server.world.Ports = listener.Ports with { Http = content.Port };
        Tell(server.world.Ports);
        using var stop = CancellationTokenSource.CreateLinkedTokenSource(end.Token, content.End);
        stop.Token.Register(server.inbox.Stop);
        server.Serve();
        return 0;

        void Tell(Ports ports)
        {
            var line = JsonSerializer.Serialize(ports);
            folder.Tell(line);
            Console.WriteLine(line);
        }
    }

    public void Dispose() => storage.Dispose();

    private static void LoadSheet()
    {
        var sheet = ContentFolder.PathOf(ContentFolder.DataSheet);
        if (!File.Exists(sheet) || !CoreObjectProxyManager.Instance.loadBinary(File.ReadAllBytes(sheet)))
            throw new ServerException($"{sheet} is missing or damaged");
    }

    private TimeSpan UntilDue
    {
        get
        {
            var (match, guild) = (world.Matches.UntilDue, life.UntilDue);
            return !world.Visitors.IsAnybodyHere || (match != Timeout.InfiniteTimeSpan && match < guild) ? match : guild;
        }
    }

    private void Serve()
    {
        var arrived = new List<Action>();
        while (inbox.Take(arrived, UntilDue))
        {
            foreach (var work in arrived)
                work();
            arrived.Clear();
            world.Matches.Work();
            if (world.Visitors.IsAnybodyHere) life.Work();
            storage.Commit();
            copies.Work();
            world.Flush();
        }
    }

    private static void WaitForEnd(CancellationTokenSource end)
    {
        while (Console.In.Read() >= 0) { }
        end.Cancel();
    }
}
