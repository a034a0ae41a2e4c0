namespace Quorvex.Server;

/// <summary>All open connections, the oldest first. Threads of sockets add them, the server's own takes them out.</summary>
public sealed class Visitors
{
    private readonly Lock gate = new();
    private readonly List<Session> open = [];

    public bool IsAnybodyHere
    {
        get
        {
            lock (gate) return open.Count > 0;
        }
    }

    /// <summary>False when there is no room.</summary>
    internal bool TryAdd(Session session)
    {
        lock (gate)
        {
            if (open.Count >= Limits.Connections)
            {
                if (open.Find(static other => other.IsSilent) is not { } silent) return false;
                silent.Drop();
                open.Remove(silent);
            }
            open.Add(session);
            return true;
        }
    }

    internal void Remove(Session session)
    {
        lock (gate) open.Remove(session);
    }
}
