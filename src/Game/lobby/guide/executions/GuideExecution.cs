namespace Quorvex.Game;

/// <summary>
/// An action of a guide. All that it remembers lives in its task, so it can run any number of times; the task puts back what it
/// has changed, however it ends.
/// </summary>
public abstract class GuideExecution : GuideStatement
{
    /// <summary>Null for what is done at once.</summary>
    public abstract IEnumerator? OnStart();

    protected sealed override IEnumerator? Execute() => OnStart();
}

/// <summary>One after another.</summary>
public sealed class GuideMultiExecutionSequential : GuideExecution
{
    public List<GuideExecution> Executions = [];

    public override IEnumerator OnStart()
    {
        foreach (var execution in Executions)
            if (execution.OnStart() is { } task)
                yield return task;
    }
}

/// <summary>All at the same time. It ends with the last.</summary>
public sealed class GuideMultiExecutionSimultaneously : GuideExecution
{
    public List<GuideExecution> Executions = [];

    public override IEnumerator OnStart()
    {
        if (UIGuideMachine.Instance is not { } machine)
            yield break;
        var running = new List<TaskHandle>();
        using var end = new AtEnd(() => running.ForEach(static task => task.Stop()));
        foreach (var execution in Executions)
            if (execution.OnStart() is { } task)
                running.Add(machine.StartTask(task));
        foreach (var task in running)
            yield return task;
    }
}

/// <summary>Names an object of the lobby by the end of its path, such as "Tabs/Town".</summary>
public sealed class ObjectFinder
{
    public string Path = "";

    /// <summary>Only what can be seen.</summary>
    public UiNode? FindSceneObject()
    {
        var found = Path.Length > 0 ? Scene.Find(Path) as UiNode : null;
        if (found is null && Path.Length > 0)
            Log.Warning($"[{nameof(ObjectFinder)}] there is no {Path}");
        return found;
    }
}
