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
            lab.Duel(content, Plan(seed)).Play();

        var (frames, allocated) = (0L, GC.GetAllocatedBytesForCurrentThread());
        long hash = 0, actions = 0, battle = 0, players = 0;
        for (var seed = 1; seed <= matches; seed++)
        {
            var duel = lab.Duel(content, Plan(seed)).Play();
            frames += duel.Sim.Frame;
            hash += duel.Time.Hash;
            actions += duel.Time.Actions;
            battle += duel.Time.Battle;
            players += duel.Time.Players;
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        lab.Print(new
        {
            matches,
            frames,
            framesPerSecond = (long)(frames / Stopwatch.GetElapsedTime(0, hash + actions + battle + players).TotalSeconds),
            microseconds = new { hash = PerFrame(hash), actions = PerFrame(actions), battle = PerFrame(battle), players = PerFrame(players) },
            bytesPerFrame = allocated / frames,
        });
        return Laboratory.Good;

        double PerFrame(long ticks) => Math.Round(Stopwatch.GetElapsedTime(0, ticks).TotalMicroseconds / frames, 2);
        MatchPlan Plan(int seed) => MatchPlan.Make(seed, Player(seed * 2), Player(seed * 2 + 1));
        (QXNetPlayerData, NpcSettings) Player(int seed) =>
            (decks.Random((KSGlobalEnum.RACE_TYPE)new KSRandom(seed).Next((int)KSGlobalEnum.RACE_TYPE.MAX), new(seed)), decks.Strongest);
    }
}
