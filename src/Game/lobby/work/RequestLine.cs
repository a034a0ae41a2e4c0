namespace Quorvex.Game;

/// <summary>
/// The lobby's requests, one after the other. Each is sent until its answer is here: the log-in after a lost connection names it, so
/// that the server does nothing twice. Whoever leaves the lobby drops the rest.
/// </summary>
internal sealed class RequestLine(UILobby lobby, LobbyWork work)
{
    /// <summary>After so many the server surely hangs up because of the request itself.</summary>
    private const int MostLosses = 10;

    private readonly Queue<LobbyRequest> waiting = new();
    private int losses;

    public bool IsEmpty => waiting.Count == 0;

    /// <summary>The place on its connection of the request whose answer is missing; 0 for none.</summary>
    public int Unanswered { get; set; }

    public void Add(LobbyRequest request)
    {
        waiting.Enqueue(request);
        if (waiting.Count == 1)
            lobby.StartTask(SendAll());
    }

    private IEnumerator SendAll()
    {
        while (waiting.TryPeek(out var request))
        {
            // Before the log-in it would be refused.
            while (work.IsReconnecting)
                yield return null;
            if (Send(request) is { } answer)
            {
                while (answer.keepWaiting && !work.IsReconnecting)
                    yield return null;
                if (answer.keepWaiting || answer.isLostConnection)
                {
                    yield return work.Reconnect(answer.error);
                    if (++losses < MostLosses)
                        continue;
                    request.Fail();
                }
                else
                    request.End(answer);
            }
            Unanswered = losses = 0;
            waiting.Dequeue();
        }
    }

    /// <summary>None when it failed by itself: those behind it must not wait for that.</summary>
    private NetAsyncOperation? Send(LobbyRequest request)
    {
        try
        {
            var answer = request.Send();
            Unanswered = CNetworkManager.Sent;
            return answer;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            request.Fail();
            return null;
        }
    }
}
