using Quorvex.Server;

namespace Server.Tests;

/// <summary>What the client has asked on its connection and the server has not answered yet. Several may be open at once.</summary>
internal sealed class OpenQuestions
{
    private static readonly Dictionary<short, Operation> Requests =
        NetworkDefinition.Rows(typeof(Up)).ToDictionary(static row => row.Operation.Number, static row => row.Operation);

    private readonly List<Operation> open = [];

    public bool Any
    {
        get
        {
            lock (open) return open.Count > 0;
        }
    }

    /// <summary>Told of all that passes, on any thread.</summary>
    public void Hear(short number)
    {
        lock (open)
        {
            if (!Requests.TryGetValue(number, out var request))
            {
                if (open.Find(asked => Answers.Ends(asked, number)) is { } answered) open.Remove(answered);
                return;
            }
            // A player says his name on a new connection. What was asked on the one before gets no answer.
            if (request == Up.NetMemberLogin || request == Up.NetMatchCheckIn) open.Clear();
            if (Answers.To(request) is not null) open.Add(request);
        }
    }
}
