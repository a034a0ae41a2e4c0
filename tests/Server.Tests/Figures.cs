using System.Diagnostics;
using System.Net;
using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>
/// How fast everything is, on this machine and now. Nothing here fails; run it with <c>-explicit only</c> when nobody else
/// works on the machine.
/// </summary>
public sealed class Figures : IDisposable
{
    /// <summary>Only for the data sheet that it has loaded.</summary>
    private readonly Client client;

    public Figures(RunningServer server) => client = new(server);

    public void Dispose() => client.Dispose();

    [Fact(Explicit = true)]
    public void One_operation()
    {
        const int count = 1_000_000;
        NetworkDefinition receiver = new(static _ => true);
        receiver.Receive(Up.NetUnlockChest, static (int _, EChestUnlockMode _) => { });
        NetworkDefinition sender = new(frame =>
        {
            receiver.Unpack(frame[2..])!.Run();
            return true;
        });
        var (best, bytes) = (TimeSpan.MaxValue, 0L);
        for (var round = 0; round < 10; round++)
        {
            var (start, before) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
            for (var i = 0; i < count; i++)
                Up.NetUnlockChest.Send(sender, i, EChestUnlockMode.NormalOpen);
            bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            best = TimeSpan.FromTicks(Math.Min(best.Ticks, Stopwatch.GetElapsedTime(start).Ticks));
        }
        Tell($"pack, decode and run: {best.TotalNanoseconds / count:0} ns, {bytes / count} bytes");
    }

    [Fact(Explicit = true)]
    public void The_client_with_nothing_to_do()
    {
        using var peer = new Peer();
        var link = new CTechnologyTCP(static _ => null);
        link.Connect(new(IPAddress.Loopback, peer.Port), static () => { }, static () => { });
        while (!link.IsConnected)
            link.Event();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100_000; i++)
        {
            link.Event();
            link.Pop();
        }
        Tell($"100,000 frames of the client's pump: {GC.GetAllocatedBytesForCurrentThread() - before} bytes");
        link.Close();
    }

    [Fact(Explicit = true)]
    public void A_stored_answer()
    {
        using var server = Start(1);
        using var player = new Rival(server);
        var isAnswered = false;
        player.Net.Receive(Down.NetUpdateDeckAck, () => { isAnswered = true; });
        var times = new List<double>();
        for (var i = 0; i < 500; i++)
        {
            var start = Stopwatch.GetTimestamp();
            isAnswered = false;
            Up.UpdateDeck.Send(player.Net, new() { DeckIndex = i % 2 });
            player.Until(() => isAnswered);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            // The server hangs up on those who ask too fast.
            player.Until(() => Stopwatch.GetElapsedTime(start).TotalMilliseconds > 6);
        }
        Tell($"request to stored answer: {Spread(times)}");
    }

    [Fact(Explicit = true)]
    public void The_clock_of_matches()
    {
        using var server = Start(1);
        List<Rival> others = [.. Enumerable.Range(0, 5).Select(_ => new Rival(server))];
        var fights = others.ConvertAll(other => new Fighter(other, other.FindMatch(MatchType.ProtectedNormalGame)));
        using var player = new Rival(server);
        var fight = new Fighter(player, player.FindMatch(MatchType.ProtectedNormalGame));
        var (times, take) = (new List<double>(), player.Turn);
        player.Turn = turn =>
        {
            times.Add(Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency);
            take(turn);
        };
        // All the while others say that theirs are over.
        for (var next = 20; times.Count < 120; others.ForEach(other => other.Work()))
        {
            player.Work();
            if (times.Count < next) continue;
            fights.ForEach(other => other.SayOver());
            next += 4;
        }
        var first = times.Select((time, turn) => time - (turn * 250)).Order().ElementAt(times.Count / 2);
        Tell($"turns off their time: {Spread([.. times.Select((time, turn) => Math.Abs(time - (turn * 250) - first))])}");
        others.ForEach(other => other.Dispose());
        Assert.True(fight.IsIn);
    }

    [Fact(Explicit = true)]
    public void Matches_with_computer_players()
    {
        const int pace = 5, matches = 20, seconds = 10;
        using var server = Start(pace);
        var players = new List<Rival>();
        while (players.Count < matches)
        {
            players.Add(new(server));
            _ = new Fighter(players[^1], players[^1].FindMatch(MatchType.NormalGame));
        }
        var (before, watch) = (server.Work, Stopwatch.StartNew());
        players[0].Until(() => watch.Elapsed.TotalSeconds > seconds);
        Tell($"{matches} matches with a computer player: {(server.Work - before) / watch.Elapsed / pace:0.0%} of a processor");
        players.ForEach(player => player.Dispose());
    }

    /// <param name="isCrowd">New accounts take all the room that they can; else four players cheat as fast as turns go.</param>
    [Theory(Explicit = true)]
    [InlineData(true)]
    [InlineData(false)]
    public void A_minute_of_attack(bool isCrowd)
    {
        using var server = Start(1);
        using Rival player = new(server), victim = new(server);
        var own = Enumerable.Range(0, 4).Select(_ => new Rival(server)).ToArray();
        var attackers = own.Select((one, seed) => new Attacker(server, seed, one, victim.Account, 0)).ToArray();
        using var end = new CancellationTokenSource(TimeSpan.FromMinutes(1));
        var threads = Array.ConvertAll(attackers, attacker => new Thread(() => attacker.Run(end.Token, isCrowd ? attacker.Settle : attacker.Cheat)));
        Array.ForEach(threads, thread => thread.Start());
        var times = new List<double>();
        for (; !end.IsCancellationRequested; Thread.Sleep(20))
        {
            var start = Stopwatch.GetTimestamp();
            player.Catch();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Array.ForEach(threads, thread => thread.Join());
        var (memory, disk) = (server.Memory >> 20, new DirectoryInfo(server.Folder).GetFiles("*", SearchOption.AllDirectories).Sum(file => file.Length) >> 20);
        var watch = Stopwatch.StartNew();
        server.Kill();
        Tell($"{(isCrowd ? "strangers" : "cheats")}, {attackers.Sum(attacker => attacker.Tricks)} tricks: {Spread(times)}; {memory} MB, on the disk {disk} MB; restart {watch.Elapsed.TotalSeconds:0.0} s");
        Array.ForEach(own, one => one.Dispose());
    }

    private static RunningServer Start(int pace)
    {
        var watch = Stopwatch.StartNew();
        var server = new RunningServer(pace);
        var first = watch.Elapsed;
        watch.Restart();
        server.Kill();
        Tell($"first start {first.TotalSeconds:0.00} s, the next {watch.Elapsed.TotalSeconds:0.00} s");
        return server;
    }

    private static string Spread(List<double> times)
    {
        times.Sort();
        return $"{times[times.Count / 2]:0.0} ms in the median, {times[times.Count * 95 / 100]:0.0} for 95 of 100, {times[^1]:0.0} at most";
    }

    private static void Tell(string figure) => Console.WriteLine($"FIGURE {figure}");
}
