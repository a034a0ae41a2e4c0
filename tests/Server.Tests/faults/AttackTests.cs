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

    /// <summary>Each is within his rights; together they would like to have the server for themselves.</summary>
    [Fact(Explicit = true)]
    public void Ten_who_ask_all_the_time_hold_up_no_match()
    {
        using var server = new RunningServer(pace: 1);
        using var client = new Client(server); // for the data sheet
        using Rival player = new(server), prober = new(server);
        var own = Enumerable.Range(0, 10).Select(_ => new Rival(server)).ToArray();
        var attackers = own.Select((one, index) => new Attacker(server, index, one, player.Account, 0)).ToArray();
        var fight = new Fighter(player, player.FindMatch(MatchType.ProtectedNormalGame));
        player.Until(() => fight.Work().Turns > 10);
        using var end = new CancellationTokenSource(TimeSpan.FromSeconds(Setting.Of("ATTACK", 60)));
        var threads = attackers.Select(attacker => new Thread(() => attacker.Run(end.Token, attacker.Nag))).ToArray();
        Array.ForEach(threads, static thread => thread.Start());
        var (answers, pauses) = (new List<double>(), new List<double>());
        var asking = new Thread(Ask);
        asking.Start();
        for (var (turns, last) = (fight.Turns, Stopwatch.GetTimestamp()); !end.IsCancellationRequested && !fight.HasEnded; Thread.Sleep(1))
        {
            if (fight.Work().Turns == turns) continue;
            pauses.Add(Stopwatch.GetElapsedTime(last).TotalMilliseconds);
            (turns, last) = (fight.Turns, Stopwatch.GetTimestamp());
        }
        Array.ForEach([.. threads, asking], static thread => thread.Join());
        Array.ForEach(own, static one => one.Dispose());
        output.WriteLine($"{pauses.Count} turns: {Tell(pauses)}; answers: {Tell(answers)}");
        Assert.InRange(pauses.Max(), 0, 1000);
        Assert.InRange(Share(answers, 50), 0, 100);

        void Ask()
        {
            for (; !end.IsCancellationRequested; Thread.Sleep(20))
            {
                var start = Stopwatch.GetTimestamp();
                prober.Catch();
                answers.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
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
