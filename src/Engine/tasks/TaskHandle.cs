using System.Collections;

namespace Quorvex;

/// <summary>
/// A task that goes on a step every frame. It yields null to wait for the next frame, another enumerator to run that first,
/// <see cref="Seconds"/>, another task's handle or a .NET task to wait for its end.
/// </summary>
public sealed class TaskHandle
{
    private readonly Stack<IEnumerator> routines = new();
    private object? awaited;
    private double due;
    private bool isStepping;

    internal TaskHandle(Component owner, IEnumerator routine)
    {
        Owner = owner;
        routines.Push(routine);
    }

    public bool IsRunning { get; private set; } = true;

    /// <summary>A step in progress finishes; the task never goes on after it.</summary>
    public void Stop()
    {
        IsRunning = false;
        if (!isStepping)
            Release();
    }

    internal Component Owner { get; }

    /// <summary>The frame of the last step, so that none has two.</summary>
    internal long LastFrame { get; private set; }

    internal void Step()
    {
        LastFrame = Clock.Frame;
        isStepping = true;
        try
        {
            while (IsRunning && !IsWaiting() && Move()) { }
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            IsRunning = false;
        }
        isStepping = false;
        if (!IsRunning)
            Release();
    }

    /// <summary>False when the rest has to wait for another frame.</summary>
    private bool Move()
    {
        var routine = routines.Peek();
        if (!routine.MoveNext())
        {
            routines.Pop();
            IsRunning &= routines.Count > 0;
            return true;
        }
        switch (routine.Current)
        {
            case IEnumerator inner:
                routines.Push(inner);
                return true;
            case Seconds seconds:
                due = Clock.Now + seconds.Length;
                return false;
            case TaskHandle or Task:
                awaited = routine.Current;
                return true;
            default:
                return false;
        }
    }

    private bool IsWaiting()
    {
        if (awaited is TaskHandle { IsRunning: true } or Task { IsCompleted: false } || Clock.Now < due)
            return true;
        awaited = null;
        return false;
    }

    private void Release()
    {
        while (routines.TryPop(out var routine))
        {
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
