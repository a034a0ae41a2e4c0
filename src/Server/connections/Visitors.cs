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

    /// <summary>Lets somebody in who has not said yet who he is. If need be the oldest one goes of whom nobody knows it either.</summary>
    internal void Add(Session session)
    {
        lock (gate)
        {
            var silent = open.FindAll(static other => other.Account == Session.Nobody);
            if (silent.Count >= Limits.Connections) Drop(silent[0]);
            session.Start();
            open.Add(session);
        }
    }

    /// <summary>A player logs in. If need be the youngest account of the others goes: who was here before stays.</summary>
    internal void Admit(Player player)
    {
        lock (gate)
        {
            var others = open.FindAll(other => other.Account != Session.Nobody && other.Account != player.ID);
            if (others.Count >= Limits.Connections) Drop(others.MinBy(static other => other.Account)!);
        }
    }

    internal void Remove(Session session)
    {
        lock (gate) open.Remove(session);
    }
    private void Drop(Session session)
    {
        session.Drop();
        open.Remove(session);
    }
}
