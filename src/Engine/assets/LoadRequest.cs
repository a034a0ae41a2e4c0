using System.Collections;

namespace Quorvex;

/// <summary>A load that a task can wait for. It is done in the frame after its start, in every run alike.</summary>
public sealed class LoadRequest<T>(Func<T?> load) : IEnumerator where T : class
{
    private readonly long start = Clock.Frame;
    private T? result;

    public bool IsDone { get; private set; }
    public float Progress => IsDone ? 1 : 0;

    /// <summary>Null before the end, and when there was nothing to load.</summary>
    public T? Result => MoveNext() ? null : result;

    public object? Current => null;

    public bool MoveNext()
    {
        if (IsDone || Clock.Frame == start)
            return !IsDone;
        IsDone = true;
        result = load();
        return false;
    }

    void IEnumerator.Reset() => throw new NotSupportedException();
}
