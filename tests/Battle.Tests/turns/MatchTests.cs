/*
 * Plays whole matches from seeds and compares the hash of every turn with that of a second run.
 * The second run is a replay of the record, a replay watched by a view that only throws, or the
 * same seeds played on several threads. Equal hashes show that neither the way through the record,
 * nor the view, nor other matches running alongside touch the result.
 */
using System.Reflection;
using Quorvex.Battle.Lab;

namespace Battle.Tests;

/// <summary>Whole matches: alike everywhere, whoever watches, and as their records tell.</summary>
public sealed class MatchTests
{
    [Theory]
    [InlineData(2)]
    [InlineData(4)]
    public void A_record_replays_to_the_same_hash_at_every_turn(int players)
    {
        for (var seed = 1; seed <= 4; seed++)
        {
            var duel = Matches.Random(seed, players).Play();
            Assert.Equal(State.FINISH, duel.Sim.State);
            // The record goes through its text form, so anything lost in Base64 would show as
            // another hash.
            var record = GameRecord.FromBase64(duel.Record.ToBase64());
            var replay = new Replay(TestContent.Match, record, BattleLog.None).Play();
            Assert.Equal(duel.Hashes, replay.Hashes);
            Assert.Equal((duel.Sim.Frame, duel.Sim.Hash()), (replay.Sim.Frame, replay.Sim.Hash()));
        }
    }

    [Fact]
    public void A_view_that_fails_at_every_moment_changes_nothing()
    {
        var duel = Matches.Random(3).Play();
        var (replay, log) = (new Replay(TestContent.Match, duel.Record, BattleLog.None), new Lines());
        replay.Sim.View = new SafeView(log, DispatchProxy.Create<IBattleView, FailingView>());
        Assert.Equal(duel.Hashes, replay.Play().Hashes);
        // An empty log would mean that the view was never called and the test proved nothing.
        Assert.True(log.Count > 0);
    }

    [Fact]
    public void A_crowd_on_many_threads_plays_like_one_after_another()
    {
        // Every fifth seed plays with four players, so both sizes of match run side by side.
        ulong Last(int seed) => Matches.Random(seed, seed % 5 == 0 ? 4 : 2).Play().Sim.Hash();
        ulong[] alone = [.. Enumerable.Range(100, 64).Select(Last)];
        // AsOrdered keeps the results in the order of the seeds, so they can be compared place by
        // place.
        ulong[] together = [.. Enumerable.Range(100, 64).AsParallel().AsOrdered().WithDegreeOfParallelism(8).Select(Last)];
        Assert.Equal(alone, together);
        // All hashes differ, so a hash that ignored the match could not pass.
        Assert.Equal(64, alone.Distinct().Count());
    }

    /// <summary>
    /// Must stay open to inheritance, because DispatchProxy derives the actual view from it.
    /// </summary>
    public class FailingView : DispatchProxy
    {
        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args) => throw new InvalidOperationException(targetMethod!.Name);
    }

    private sealed class Lines : IBattleLog
    {
        public int Count { get; private set; }
        public void Write(string line) => Count++;
    }
}
