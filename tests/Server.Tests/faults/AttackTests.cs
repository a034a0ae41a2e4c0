using System.Diagnostics;
using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>Run it by hand, with -explicit only. ATTACK says for how many seconds, SEED what the attackers do.</summary>
public sealed class AttackTests(ITestOutputHelper output)
{
    private const int Attackers = 4, MostMemory = 300 << 20;

    [Fact(Explicit = true)]
    public void Nobody_takes_over_fills_up_or_breaks_anything()
    {
        var (seconds, seed) = (Setting.Of("ATTACK", 60), Setting.Of("SEED", 1));
        using var server = new RunningServer(pace: 1);
        using var client = new Client(server); // for the data sheet
        using Rival victim = new(server), prober = new(server);
        var match = victim.FindMatch(MatchType.ProtectedNormalGame);
        var before = Describe(victim);
        var own = Enumerable.Range(0, Attackers).Select(_ => new Rival(server)).ToArray();
        var attackers = own.Select((player, index) => new Attacker(server, seed + index, player, victim.Account, match.MatchID)).ToArray();
        using var end = new CancellationTokenSource(TimeSpan.FromSeconds(seconds));
        var threads = attackers.Select(attacker => new Thread(() => attacker.Run(end.Token))).ToArray();
        Array.ForEach(threads, thread => thread.Start());
        var (times, memory) = (new List<double>(), 0L);
        while (!end.IsCancellationRequested)
        {
            var start = Stopwatch.GetTimestamp();
            prober.Catch();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            memory = Math.Max(memory, server.Memory);
            Thread.Sleep(20);
        }
        Array.ForEach(threads, thread => thread.Join());
        times.Sort();
        output.WriteLine($"{attackers.Sum(attacker => attacker.Tricks)} tricks; {times.Count} answers, middle {times[times.Count / 2]:0.0} ms, " +
            $"99 of 100 {times[times.Count * 99 / 100]:0.0} ms, longest {times[^1]:0.0} ms; {memory >> 20} MB");
        Array.ForEach(own, player => player.Dispose());
        victim.EnterLobby();
        Assert.Equal(before, Describe(victim));
        Assert.InRange(memory, 0, MostMemory);
        Assert.InRange(times[^1], 0, 50);
    }

    /// <summary>All that an attacker could want to change.</summary>
    private static string Describe(Rival player)
    {
        var account = player.Get<AutoGen.Account>(player.Account);
        return $"{account.PlayerName} {account.Gold} {account.Diamond} {account.Tickets} {account.Trophy} {account.Deck} {string.Join(' ', account.CardBackpack ?? [])} " +
            $"{string.Join(' ', player.State!.UpdateList.Values.OfType<AutoGen.CardEntity>().Select(card => $"{card.Lv}:{card.Count}"))}";
    }
}
