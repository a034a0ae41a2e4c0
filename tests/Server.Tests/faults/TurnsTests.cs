/*
 * Checks that two Turns on one Inbox take turns: thirty works queued by one must not hold up the
 * single work of the other.
 */
using Quorvex.Server;

namespace Server.Tests;

public sealed class TurnsTests
{
    [Fact]
    public void Whoever_asks_for_much_waits_for_it_himself()
    {
        const int much = 30;
        var (inbox, arrived, done) = (new Inbox(), new List<Action>(), new List<int>());
        Turns greedy = new(inbox), modest = new(inbox);
        for (var i = 0; i < much; i++)
        {
            // A copy for each pass; the closures would otherwise share i and all add 30.
            var number = i;
            greedy.Add(() =>
            {
                Thread.Sleep(5);
                done.Add(number);
            });
        }
        modest.Add(() => done.Add(-1));
        while (greedy.Count > 0)
            Work();
        // The late -1 comes second, having waited for one greedy work instead of thirty.
        Assert.Equal([0, -1, .. Enumerable.Range(1, much - 1)], done);

        // A player who has had nothing to ask for a while gets his turn all the same.
        Work();
        greedy.Add(() => done.Add(much));
        Work();
        Assert.Equal(much, done[^1]);

        void Work()
        {
            inbox.Take(arrived, TimeSpan.Zero);
            arrived.ForEach(static work => work());
            arrived.Clear();
        }
    }
}
