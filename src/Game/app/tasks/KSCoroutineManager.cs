namespace Quorvex.Game;

/// <summary>Runs the tasks that outlive windows and modules. While its node is off all of them rest.</summary>
public sealed class KSCoroutineManager : Component
{
    private readonly LinkedList<KSCoroutineState> m_States = new();
    private bool isPaused = true;

    public static KSCoroutineState StartCoroutineFull(IEnumerator routine) => StartCoroutineFull(new KSCoroutineState(), routine);

    /// <summary>Stops what the state runs and starts this; the first step runs inside the call.</summary>
    public static KSCoroutineState StartCoroutineFull(KSCoroutineState state, IEnumerator routine)
    {
        Instance.Start(state, routine);
        return state;
    }

    /// <summary>Rests or wakes all tasks. Waits of the engine begin anew; real time goes on meanwhile.</summary>
    public static void Pause(bool pause) => Instance.SetPaused(pause);

    protected override void OnActivated() => SetPaused(false);

    protected override void OnDeactivated() => SetPaused(true);

    [Only] private static KSCoroutineManager? Made { get; set; }

    private static KSCoroutineManager Instance => Made ?? Node.Kept<KSCoroutineManager>("TASKS");

    private void Start(KSCoroutineState state, IEnumerator routine)
    {
        state.Assign(routine);
        m_States.AddLast(state.Node);
        if (!isPaused)
            Schedule(state);
    }

    private void SetPaused(bool pause)
    {
        if (isPaused == pause)
            return;
        isPaused = pause;
        if (pause)
        {
            StopTasks();
            foreach (var state in m_States)
                state.Schedule = null;
            return;
        }
        // Their steps start and stop others.
        foreach (var state in m_States.ToArray())
            if (!isPaused && state.Node.List is not null && state.Schedule is null)
                Schedule(state);
    }

    private void Schedule(KSCoroutineState state)
    {
        state.Pause();
        var steps = new Steps(state);
        state.Schedule = steps;
        StartTask(steps);
    }

    /// <summary>What the engine steps. It ends as soon as the state is stopped or has another schedule.</summary>
    private sealed class Steps(KSCoroutineState state) : IEnumerator
    {
        public object? Current => state.Schedule == this ? state.Awaited : null;
        public bool MoveNext() => state.Schedule == this && state.Step();
        public void Reset() => throw new NotSupportedException();
    }
}

public static class KSCoroutineExtensions
{
    /// <summary>Starts a task that ends when this object is destroyed.</summary>
    public static KSCoroutineState StartCoroutineFull(this IDestroyable self, IEnumerator routine) =>
        KSCoroutineManager.StartCoroutineFull(new KSObjectCoroutine(self), routine);

    public static void StartCoroutineFull(this KSCoroutineState self, IEnumerator routine) =>
        KSCoroutineManager.StartCoroutineFull(self, routine);
}
