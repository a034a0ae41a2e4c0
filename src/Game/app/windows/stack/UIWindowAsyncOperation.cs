namespace Quorvex.Game;

/// <summary>Waits for a window that is being loaded.</summary>
public sealed class UIWindowAsyncOperation<T> : IEnumerator where T : UIGenericWindow
{
    private bool hasFailed;

    /// <summary>The window; null until it is there, and for good when there is none.</summary>
    public T? target { get; private set; }

    public bool keepWaiting => target is null && !hasFailed;

    public object? Current => null;

    public bool MoveNext() => keepWaiting;

    public void Reset() { }

    internal void Finish(T? window) => (target, hasFailed) = (window, window is null);
}
