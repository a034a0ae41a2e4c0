namespace Quorvex.Game;

/// <summary>Runs the facade's own tasks. A change of module stops them; whoever waits then notices by himself.</summary>
public sealed class QXClientBehaviour : Component
{
    public static QXClientBehaviour Instance => Made ?? CreateInstance();

    public static QXClientBehaviour CreateInstance() => Node.Kept<QXClientBehaviour>("");

    /// <summary>Ends all tasks, if there are any.</summary>
    public static void Stop() => Made?.StopTasks();

    [Only] private static QXClientBehaviour? Made { get; set; }
}
