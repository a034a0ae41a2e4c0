namespace Quorvex.Game;

/// <summary>
/// A task that its owner keeps in a field: true while it runs, stopped by <see cref="Reset"/>, and started anew as often
/// as needed. A routine yields null to go on in the next frame, another routine to run that first, a mark from
/// <see cref="KSCoroutineUtility"/> to end the whole task, or anything that the engine can wait for.
/// </summary>
public class KSCoroutineState : IEnumerator
{
    private enum State { Empty, Initial, Enumerable, PausedOneTime }

    private readonly List<IEnumerator> m_Stack = [];
    private readonly List<IEnumerator> dropped = [];
    private IEnumerator? m_Top;
    private State m_State;
    private int m_StateID, stepDepth;
    private object? m_Result;

    public KSCoroutineState() => Node = new(this);

    /// <summary>What the last run ended with by a mark.</summary>
    public object? Result => m_Result;

    /// <summary>What the last run failed with; it has been logged.</summary>
    public Exception? Error { get; private set; }

    public bool IsRunning => m_Top is not null;

    /// <summary>Nothing for a routine that yields this task while a runner steps it: it would wait for the same, and both for each other.</summary>
    public object? Current => Node.List is null ? Awaited : null;

    protected virtual bool keepWorking => true;

    /// <summary>Its place among the runner's tasks.</summary>
    internal LinkedListNode<KSCoroutineState> Node { get; }

    /// <summary>What the next step waits for.</summary>
    internal object? Awaited => m_State == State.Initial ? null : m_Top?.Current;

    /// <summary>The one schedule that steps it; null while it is paused or not running.</summary>
    internal object? Schedule { get; set; }

    public static implicit operator bool(KSCoroutineState? state) => state is { IsRunning: true };

    /// <exception cref="InvalidCastException">The result is of another type.</exception>
    public T? GetResult<T>() => (T?)m_Result;

    /// <summary>Stops the task. Called from inside it, the running step finishes first.</summary>
    public void Reset()
    {
        m_State = State.Empty;
        m_StateID++;
        Schedule = null;
        Node.List?.Remove(Node);
        if (m_Top is not null)
            dropped.Add(m_Top);
        for (var i = m_Stack.Count - 1; i >= 0; i--)
            dropped.Add(m_Stack[i]);
        m_Top = null;
        m_Stack.Clear();
        Release();
    }

    /// <summary>For a routine that yields this task: waits for its end. One that no runner steps goes on by this.</summary>
    public bool MoveNext() => Node.List is null ? Step() : IsRunning;

    /// <summary>Prepares a new run, after stopping the one before.</summary>
    internal void Assign(IEnumerator routine)
    {
        if (m_Top is not null)
            Reset();
        m_StateID++;
        (m_Result, Error) = (null, null);
        m_Top = routine;
        m_State = State.Initial;
    }

    /// <summary>The next step only waits again for what the task waited for.</summary>
    internal void Pause()
    {
        if (m_State == State.Enumerable)
            m_State = State.PausedOneTime;
    }

    /// <summary>Goes on to the next wait. False when this run has ended.</summary>
    internal bool Step()
    {
        var run = m_StateID;
        stepDepth++;
        try
        {
            return Advance(run);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            if (run == m_StateID)
            {
                Reset();
                Error = exception;
            }
            return false;
        }
        finally
        {
            stepDepth--;
            Release();
        }
    }

    // Any routine may stop or restart the task that it belongs to; then its run's number has changed.
    private bool Advance(int run)
    {
        if (m_Top is null)
            return false;
        if (!keepWorking)
        {
            Reset();
            return false;
        }
        if (m_State == State.PausedOneTime)
        {
            m_State = State.Enumerable;
            return true;
        }
        while (true)
        {
            var goesOn = m_Top.MoveNext();
            if (run != m_StateID)
                return false;
            if (!goesOn)
            {
                if (m_Stack.Count == 0)
                {
                    m_Top = null;
                    Reset();
                    return false;
                }
                m_Top = m_Stack[^1];
                m_Stack.RemoveAt(m_Stack.Count - 1);
                continue;
            }
            switch (m_Top.Current)
            {
                case IEnumerator inner:
                    m_Stack.Add(m_Top);
                    m_Top = inner;
                    continue;
                case KSCoroutineBreak mark:
                    Reset();
                    m_Result = mark.Result;
                    return false;
                default:
                    m_State = State.Enumerable;
                    return true;
            }
        }
    }

    /// <summary>Frees what the dropped routines hold, innermost first, as soon as none of them is in a step.</summary>
    private void Release()
    {
        if (stepDepth > 0)
            return;
        while (dropped.Count > 0)
        {
            var routine = dropped[0];
            dropped.RemoveAt(0);
            try
            {
                (routine as IDisposable)?.Dispose();
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
    }
}

/// <summary>A task that ends with the object it works for.</summary>
public sealed class KSObjectCoroutine(IDestroyable owner) : KSCoroutineState
{
    protected override bool keepWorking => !owner.IsDestroyed;
}
