using System.Diagnostics;

namespace Quorvex.Server;

/// <summary>
/// What one connection wants done, in its order. It has its turn among the others: whoever asks for much waits for it himself, and
/// nobody waits behind him.
/// </summary>
internal sealed class Turns(Inbox inbox)
{
    /// <summary>Then it is the next one's turn. What has begun is finished.</summary>
    private static readonly TimeSpan Longest = TimeSpan.FromMilliseconds(2);

    private readonly Queue<Action> waiting = [];
    private bool isInLine;

    public int Count
    {
        get
        {
            lock (waiting) return waiting.Count;
        }
    }

    public void Add(Action work)
    {
        lock (waiting)
        {
            waiting.Enqueue(work);
            if (isInLine) return;
            isInLine = true;
        }
        inbox.Add(Work);
    }

    private void Work()
    {
        var start = Stopwatch.GetTimestamp();
        do
        {
            Action? next;
            lock (waiting)
            {
                isInLine = waiting.TryDequeue(out next);
                if (!isInLine) return;
            }
            next!();
        }
        while (Stopwatch.GetElapsedTime(start) < Longest);
        inbox.Add(Work);
    }
}
