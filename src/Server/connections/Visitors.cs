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

    /// <summary>Lets somebody in. If need be the oldest one goes whom nobody has logged in, else the youngest account: who was here before stays.</summary>
    internal void Add(Session session)
    {
        lock (gate)
        {
            if (open.Count >= Limits.Connections)
            {
                var last = open.MinBy(static other => other.Account)!;
                last.Drop();
                open.Remove(last);
            }
            session.Start();
            open.Add(session);
        }
    }

    internal void Remove(Session session)
    {
        lock (gate) open.Remove(session);
    }
}
