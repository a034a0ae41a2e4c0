using System.Diagnostics;
using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>Run it by hand, with -explicit only. ATTACK says for how many seconds, SEED what the attackers do.</summary>
public sealed class AttackTests(ITestOutputHelper output)
{
    private const int Attackers = 4, MostMemory = 300 << 20, Latest = 50;

    /// <summary>The machine has other things to do, too: what answers take while the attackers rest tells how much.</summary>
    private static readonly TimeSpan Bout = TimeSpan.FromSeconds(50), Rest = TimeSpan.FromSeconds(10);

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
        var (attacked, rested, memory) = (new List<double>(), new List<double>(), 0L);
        for (var watch = Stopwatch.StartNew(); watch.Elapsed.TotalSeconds < seconds;)
        {
            using (var end = new CancellationTokenSource(Bout))
            {
                var threads = attackers.Select(attacker => new Thread(() => attacker.Run(end.Token))).ToArray();
                Array.ForEach(threads, thread => thread.Start());
                Ask(attacked, Bout);
                Array.ForEach(threads, thread => thread.Join());
            }
            Ask(rested, Rest);
            output.WriteLine($"{watch.Elapsed:h\\:mm\\:ss} {attackers.Sum(attacker => attacker.Tricks)} tricks, {memory >> 20} MB; answers {Tell(attacked)}; at rest {Tell(rested)}");
            victim.EnterLobby();
            Assert.Equal(before, Describe(victim));
            Assert.InRange(memory, 0, MostMemory);
        }
        Array.ForEach(own, player => player.Dispose());
        Assert.InRange(Share(attacked, 50), 0, Latest);

        void Ask(List<double> times, TimeSpan time)
        {
            for (var watch = Stopwatch.StartNew(); watch.Elapsed < time; Thread.Sleep(20))
            {
                var start = Stopwatch.GetTimestamp();
                prober.Catch();
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                memory = Math.Max(memory, server.Memory);
            }
        }
    }

    private static string Tell(List<double> times) =>
        $"{Share(times, 50):0.0} ms in the middle, 99 of 100 within {Share(times, 99):0.0}, longest {times.Max():0}";

    private static double Share(List<double> times, int percent) => times.Order().ElementAt(times.Count * percent / 100);

    /// <summary>All that an attacker could want to change.</summary>
    private static string Describe(Rival player)
    {
        var account = player.Get<AutoGen.Account>(player.Account);
        return $"{account.PlayerName} {account.Gold} {account.Diamond} {account.Tickets} {account.Trophy} {account.Deck} {string.Join(' ', account.CardBackpack ?? [])} " +
            $"{string.Join(' ', player.State!.UpdateList.Values.OfType<AutoGen.CardEntity>().Select(card => $"{card.Lv}:{card.Count}"))}";
    }
}
