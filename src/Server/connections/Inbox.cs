namespace Quorvex.Server;

/// <summary>A message for a session; none after the last one of its connection.</summary>
/// <param name="Mark">Tells requests apart that must not take effect twice.</param>
public readonly record struct Arrival(Session Session, Message? Message, string? Mark = null);

/// <summary>Where all connections leave their messages for the one thread that runs them.</summary>
public sealed class Inbox
{
    private readonly object gate = new();
    private readonly List<Arrival> waiting = [];
    private bool isStopped;

    public void Add(Arrival arrival)
    {
        lock (gate)
        {
            waiting.Add(arrival);
            Monitor.Pulse(gate);
        }
    }

    /// <summary>Gives what has come, waiting for something if need be; false once the server shall end.</summary>
    public bool Take(List<Arrival> arrived, TimeSpan longest)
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
