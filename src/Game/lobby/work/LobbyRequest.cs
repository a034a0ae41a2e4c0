namespace Quorvex.Game;

/// <summary>
/// A request of the lobby, to be waited for. It ends with the server's own word, whatever happens to the connection, and also when
/// nobody waits any longer.
/// </summary>
public class LobbyRequest : IEnumerator
{
    private readonly Func<NetAsyncOperation> send;

    internal LobbyRequest(Func<NetAsyncOperation> send) => this.send = send;

    public ErrorCode error { get; private set; } = ErrorCode.WAITING;

    /// <summary>True also while it waits.</summary>
    public bool isError => error != ErrorCode.SUCCEED;

    /// <summary>Whether the server said no. Then the player has been told, so whoever asked only has to stop.</summary>
    /// <param name="refusal">None for what he has not asked for himself.</param>
    public bool IsRefused(Refusal? refusal)
    {
        if (isError)
            refusal?.Tell(error);
        return isError;
    }

    object? IEnumerator.Current => null;
    bool IEnumerator.MoveNext() => error == ErrorCode.WAITING;
    void IEnumerator.Reset() => throw new NotSupportedException();

    internal NetAsyncOperation Send() => send();

    /// <summary>The next request of the same kind takes the answer away, so it is kept here.</summary>
    internal virtual void End(NetAsyncOperation answer) => error = answer.error;

    /// <summary>It could not even be asked.</summary>
    internal void Fail() => error = ErrorCode.FAILED;
}

/// <summary>A request whose answer brings something of its own.</summary>
public sealed class LobbyRequest<T> : LobbyRequest
{
    internal LobbyRequest(Func<NetAsyncOperation<T>> send) : base(send) { }

    public T? data { get; private set; }

    internal override void End(NetAsyncOperation answer)
    {
        data = ((NetAsyncOperation<T>)answer).data;
        base.End(answer);
    }
}
