using System.Text;

namespace Quorvex.Game;

/// <summary>
/// Enters the player into the tournament that his league's matches belong to. He is registered there once, and has one session
/// in a run, which the game server learns of.
/// </summary>
public sealed class KSAmazonGameOn : Component
{
    private const int Success = 200, HasEntered = 409;

    /// <summary>A service that hangs must not stand in the way of the next entry.</summary>
    private static readonly TimeSpan RegisterPatience = TimeSpan.FromSeconds(10), Patience = TimeSpan.FromSeconds(15);

    private TaskHandle? UpdateSessionIDCoroutine;
    private WaitForEnterGameOnMatch? OnGoingEnterGameOnMatch;
    private string ActiveSessionID = "";

    /// <summary>An entry. A task that yields it waits for its end.</summary>
    public sealed class WaitForEnterGameOnMatch : IEnumerator
    {
        public bool Done { get; internal set; }
        public bool Success { get; internal set; }

        /// <summary>The status that the service refused with; 0 where it did not answer.</summary>
        public string httpcode { get; internal set; } = "";

        public object? Current => null;
        public bool MoveNext() => !Done;
        public void Reset() { }
    }

    [Only] public static KSAmazonGameOn? Instance { get; private set; }

    /// <summary>Opens the session of this run, if there is none yet.</summary>
    public void TryUpdateSessionID()
    {
        if (UpdateSessionIDCoroutine is not { IsRunning: true } && ActiveSessionID.Length == 0 && QXClient.Account is { } account &&
            QXModuleManager.Settings.ServiceAddress.Length > 0)
            UpdateSessionIDCoroutine = StartTask(UpdateSessionID(account));
    }

    /// <summary>Whoever asks while an entry runs gets that one.</summary>
    public WaitForEnterGameOnMatch TryEnterGameOnMatch(string tournamentID, string matchID, string password, string location)
    {
        if (OnGoingEnterGameOnMatch is { } running)
            return running;
        // Its task may end in its first step.
        var entry = OnGoingEnterGameOnMatch = new();
        StartTask(EnterGameOnMatch(entry, tournamentID, matchID, password, location));
        return entry;
    }

    private IEnumerator UpdateSessionID(AutoGen.Account account)
    {
        var newToken = "";
        if (account.GameOnPlayerToken.Length == 0)
        {
            using var register = Post("players/register", new Dictionary<string, object>(), RegisterPatience);
            yield return register;
            if (Read(register, "playerToken") is not { } token)
                yield break;
            account.GameOnPlayerToken = newToken = token;
        }
        using var request = Post("players/auth", new Dictionary<string, object>
        {
            ["appBuildType"] = "release",
            ["deviceOSType"] = "desktop",
            ["playerToken"] = account.GameOnPlayerToken,
            ["playerName"] = account.PlayerName,
        }, Patience);
        yield return request;
        if (Read(request, "sessionId") is not { } session)
            yield break;
        account.GameOnSessionID = ActiveSessionID = session;
        QXClient.UpdateGameOnSession(newToken, session);
    }

    private IEnumerator EnterGameOnMatch(WaitForEnterGameOnMatch entry, string tournamentID, string matchID, string password, string location)
    {
        TryUpdateSessionID();
        while (UpdateSessionIDCoroutine is { IsRunning: true })
            yield return null;
        var body = new Dictionary<string, object> { ["playerAttributes"] = new Dictionary<string, object> { ["IsKestrune"] = true, ["country"] = location } };
        using var match = Post($"matches/{matchID}/enter", body, Patience, send: false);
        if (password.Length > 0)
            body["accessKey"] = password;
        using var tournament = Post($"tournaments/{tournamentID}/enter", body, Patience);
        yield return tournament;
        var status = tournament.Status;
        if (status == HasEntered)
        {
            yield return match.Send();
            status = match.Status;
        }
        if (status != Success)
            Log.Error($"the tournament service refused an entry: {status}");
        // The session may be of an earlier life of the service.
        if (status == 401)
            ActiveSessionID = "";
        (entry.Success, entry.httpcode, entry.Done) = (status == Success, $"{status}", true);
        OnGoingEnterGameOnMatch = null;
    }

    /// <summary>Tokens go only over a safe line, or stay on this machine. Where there is neither, the request fails.</summary>
    private HttpRequest Post(string path, object body, TimeSpan limit, bool send = true)
    {
        var isSafe = Uri.TryCreate($"{QXModuleManager.Settings.ServiceAddress}v1/{path}", UriKind.Absolute, out var address) &&
            (address.Scheme == Uri.UriSchemeHttps || address.IsLoopback);
        var request = new HttpRequest("POST", isSafe ? address!.AbsoluteUri : "")
        {
            Headers = { ["Content-Type"] = "application/json", ["X-Api-Key"] = WebServices.Key },
            Body = Encoding.UTF8.GetBytes(Json.Write(body)),
            TimeLimit = limit,
        };
        if (ActiveSessionID.Length > 0)
            request.Headers["Session-Id"] = ActiveSessionID;
        return send ? request.Send() : request;
    }

    private static string? Read(HttpRequest request, string name)
    {
        if (request is { Error: null, Status: Success } && Json.TryRead<Dictionary<string, System.Text.Json.JsonElement>>(request.Text, out var answer) &&
            answer.TryGetValue(name, out var value) && value.ToString() is { Length: > 0 } text)
            return text;
        Log.Error($"the tournament service gave no {name}: {request.Error ?? $"status {request.Status}"}");
        return null;
    }
}
