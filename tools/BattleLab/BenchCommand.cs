using System.Diagnostics;

namespace Quorvex.Battle.Lab;

/// <summary>Measures whole matches on one core.</summary>
internal static class BenchCommand
{
    private const int WarmUp = 10;

    public static int Run(Laboratory lab, BattleContent content, Options options)
    {
        var matches = options.Number("matches", 200, least: 1);
        var decks = new Decks(content);
        for (var seed = 1; seed <= WarmUp; seed++)
            Play(seed, new());

        var (frames, allocated, time) = (0L, GC.GetAllocatedBytesForCurrentThread(), new PhaseTimes());
        for (var seed = 1; seed <= matches; seed++)
            frames += Play(seed, time);
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        lab.Print(new
        {
            matches,
            frames,
            framesPerSecond = (long)(frames / Stopwatch.GetElapsedTime(0, time.Hash + time.Actions + time.Battle + time.Players).TotalSeconds),
            microseconds = new { hash = PerFrame(time.Hash), actions = PerFrame(time.Actions), battle = PerFrame(time.Battle), players = PerFrame(time.Players) },
            bytesPerFrame = allocated / frames,
        });
        return Laboratory.Good;

        int Play(int seed, PhaseTimes time)
        {
            var duel = lab.Duel(content, Plan(seed));
            (duel.Time, duel.KeepsHashes) = (time, true);
            return duel.Play().Sim.Frame;
        }

        double PerFrame(long ticks) => Math.Round(Stopwatch.GetElapsedTime(0, ticks).TotalMicroseconds / frames, 2);
        MatchPlan Plan(int seed) => MatchPlan.Make(seed, Player(seed * 2), Player(seed * 2 + 1));
        (QXNetPlayerData, NpcSettings) Player(int seed) =>
            (decks.Random((KSGlobalEnum.RACE_TYPE)new KSRandom(seed).Next((int)KSGlobalEnum.RACE_TYPE.MAX), new(seed)), decks.Strongest);
    }
}
