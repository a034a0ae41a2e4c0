using System.Collections;

namespace Quorvex.Game;

/// <summary>What becomes of a request whose answer got lost with the connection.</summary>
public enum Lost
{
    /// <summary>It fails, once the lobby is connected again.</summary>
    Fail,

    /// <summary>It is sent again. The server knows a repeated request and does nothing twice.</summary>
    Resend,

    /// <summary>For what costs something: it is sent again only if nothing has been paid.</summary>
    Once,

    /// <summary>It fails at once; whoever asked sees to the connection.</summary>
    Never,
}

/// <summary>
/// A request of the lobby, to be waited for. Before it ends a lost connection is mended; without a lobby it just ends with
/// the code.
/// </summary>
public class LobbyRequest : IEnumerator
{
    private readonly IEnumerator steps;

    internal LobbyRequest(Func<NetAsyncOperation> send, Lost lost) => steps = Run(send, lost);

    public ErrorCode error { get; private set; } = ErrorCode.WAITING;

    /// <summary>True also while it waits.</summary>
    public bool isError => error != ErrorCode.SUCCEED;

    public bool isLostConnection => error is ErrorCode.TIMEOUT or ErrorCode.DISCONNECTED;

    object? IEnumerator.Current => steps.Current;
    bool IEnumerator.MoveNext() => steps.MoveNext();
    void IEnumerator.Reset() => throw new NotSupportedException();

    /// <summary>The next request of the same kind takes the answer away, so it is kept here.</summary>
    private protected virtual void Keep(NetAsyncOperation answer) { }

    private IEnumerator Run(Func<NetAsyncOperation> send, Lost lost)
    {
        var purse = Purse.Now;
        while (true)
        {
            // Who is not logged in yet would be refused.
            while (lost != Lost.Never && UILobby.Instance is { IsReconnecting: true })
                yield return null;
            // Without a connection the server surely has not heard of it.
            var isHeard = CNetworkManager.isConnected;
            var answer = send();
            yield return answer;
            error = answer.error;
            Keep(answer);
            if (!isLostConnection || lost == Lost.Never || UILobby.Instance is not { } lobby)
                yield break;
            yield return lobby.Reconnect(error, sendsAgain: isHeard && lost == Lost.Resend);
            if (lost == Lost.Fail)
                yield break;
            if (lost == Lost.Once && Purse.Now != purse)
            {
                error = ErrorCode.SUCCEED;
                yield break;
            }
        }
    }

    /// <summary>By this the client sees whether a request that costs something has taken effect.</summary>
    private readonly record struct Purse(int Gold, int Diamonds, int Tickets, int StreakChest)
    {
        public static Purse Now => QXClient.Account is { } account ? new(account.Gold, account.Diamond, account.Tickets, account.StreakChest) : default;
    }
}

/// <summary>A request whose answer brings something of its own.</summary>
public sealed class LobbyRequest<T> : LobbyRequest
{
    internal LobbyRequest(Func<NetAsyncOperation<T>> send, Lost lost) : base(send, lost) { }

    public T? data { get; private set; }

    private protected override void Keep(NetAsyncOperation answer) => data = ((NetAsyncOperation<T>)answer).data;
}
