namespace Quorvex.Game;

/// <summary>
/// Waits for the end of a request. A task yields it; only by being asked does it notice that time is up or the connection
/// gone.
/// </summary>
public class NetAsyncOperation(AsyncEventSimple request, TaskHandle? routine = null) : IEnumerator
{
    private readonly double m_ExpiredTime = Clock.Real + QXClient.CONNECTION_TIMEOUT;
    private TaskHandle? m_Routine = routine;

    public bool keepWaiting
    {
        get
        {
            if (!request.isWaiting) return false;
            if (request.hasConnectionError && !CNetworkManager.isConnected) request.error = ErrorCode.DISCONNECTED;
            else if (request.hasTimeoutError && Clock.Real > m_ExpiredTime) request.error = ErrorCode.TIMEOUT;
            return request.isWaiting;
        }
    }

    public ErrorCode error => request.error;

    /// <summary>True also while it waits.</summary>
    public bool isError => request.isError;

    /// <summary>The player has to log in again.</summary>
    public bool isLostConnection => request.isLostConnection;

    /// <summary>Nobody waits any longer; the facade's own task behind the request ends, too.</summary>
    public void Discard()
    {
        if (!request.isWaiting) return;
        request.error = ErrorCode.DISCARD;
        m_Routine?.Stop();
        m_Routine = null;
    }

    object? IEnumerator.Current => null;
    bool IEnumerator.MoveNext() => keepWaiting;
    void IEnumerator.Reset() => throw new NotSupportedException();
}

public sealed class NetAsyncOperation<T>(AsyncEvent<T> request, TaskHandle? routine = null) : NetAsyncOperation(request, routine)
{
    /// <summary>What the answer brought.</summary>
    public T? data => request.data;
}
