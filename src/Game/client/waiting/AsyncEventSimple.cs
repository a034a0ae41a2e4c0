namespace Quorvex.Game;

/// <summary>What became of the last request of one kind. It outlives the answer; the next request takes it back to waiting.</summary>
public class AsyncEventSimple(AsyncEventSimple.Attribute attribute = AsyncEventSimple.Attribute.DEFAULT)
{
    [Flags]
    public enum Attribute { DEFAULT = 0, NO_TIMEOUT_ERROR = 1, NO_CONNECTION_ERROR = 2, NO_ERROR = 3 }

    public ErrorCode error { get; set; } = ErrorCode.WAITING;
    public bool isWaiting => error == ErrorCode.WAITING;

    /// <summary>True also while it waits.</summary>
    public bool isError => error != ErrorCode.SUCCEED;
    public bool isLostConnection => error is ErrorCode.TIMEOUT or ErrorCode.DISCONNECTED;
    public bool hasTimeoutError => !attribute.HasFlag(Attribute.NO_TIMEOUT_ERROR);
    public bool hasConnectionError => !attribute.HasFlag(Attribute.NO_CONNECTION_ERROR);

    public void Reset() => error = ErrorCode.WAITING;

    /// <summary>Takes no answer any more, and drops what the last one brought.</summary>
    internal virtual void Forget() => error = ErrorCode.DISCARD;
}

/// <summary>A request whose answer brings something of its own. It stays until the next answer.</summary>
public sealed class AsyncEvent<T>(AsyncEventSimple.Attribute attribute = AsyncEventSimple.Attribute.DEFAULT) : AsyncEventSimple(attribute)
{
    public T? data { get; set; }

    internal override void Forget()
    {
        base.Forget();
        data = default;
    }
}
