namespace Quorvex.Server;

/// <summary>Where all threads leave work for the one that owns the accounts.</summary>
public sealed class Inbox
{
    private readonly object gate = new();
    private readonly List<Action> waiting = [];
    private bool isStopped;

    public void Add(Action work)
    {
        lock (gate)
        {
            waiting.Add(work);
            Monitor.Pulse(gate);
        }
    }

    /// <summary>Gives what has come, waiting for something if need be; false once the server shall end.</summary>
    public bool Take(List<Action> arrived, TimeSpan longest)
    {
        lock (gate)
        {
            if (waiting.Count == 0 && !isStopped) Monitor.Wait(gate, longest);
            arrived.AddRange(waiting);
            waiting.Clear();
            return !isStopped;
        }
    }

    public void Stop()
    {
        lock (gate)
        {
            isStopped = true;
            Monitor.Pulse(gate);
        }
    }
}
