using System.Collections;

namespace Quorvex;

/// <summary>All running tasks, in the order of their start.</summary>
internal sealed class TaskList
{
    private readonly List<TaskHandle> tasks = [];

    /// <summary>Above 0 while copies are created that do not stand in a scene yet; their tasks may start.</summary>
    public static int BeforeScene { get; set; }

    public static TaskHandle Start(Component owner, IEnumerator routine)
    {
        var task = new TaskHandle(owner, routine);
        if (Engine.Current is not { } engine || owner.IsDestroyed || (!owner.Node.IsActive && (BeforeScene == 0 || owner.Node.Scene is not null)))
        {
            Log.Warning($"[{owner.GetType().Name}] no task starts on {owner.Node.Name}, which is switched off");
            task.Stop();
            return task;
        }
        engine.Tasks.tasks.Add(task);
        task.Step();
        return task;
    }

    public void Run()
    {
        // Tasks started by a step have had theirs.
        var count = tasks.Count;
        for (var i = 0; i < count; i++)
            if (tasks[i] is { IsRunning: true } task && task.LastFrame < Clock.Frame)
                task.Step();
        tasks.RemoveAll(static task => !task.IsRunning);
    }

    public void Stop(Component owner)
    {
        for (var i = 0; i < tasks.Count; i++)
            if (tasks[i].Owner == owner)
                tasks[i].Stop();
    }

    /// <summary>Ends the tasks of all that is switched off in a tree.</summary>
    public void StopInactive(Node top)
    {
        for (var i = 0; i < tasks.Count; i++)
            if (tasks[i] is { IsRunning: true, Owner.Node.IsActive: false } task && IsIn(top, task.Owner.Node))
                task.Stop();
    }

    private static bool IsIn(Node top, Node? node)
    {
        while (node is not null && node != top)
            node = node.Parent;
        return node == top;
    }
}
