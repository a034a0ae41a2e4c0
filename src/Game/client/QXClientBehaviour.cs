namespace Quorvex.Game;

/// <summary>Runs the facade's own tasks. A change of module stops them; whoever waits then notices by himself.</summary>
public sealed class QXClientBehaviour : Component
{
    private static QXClientBehaviour? m_Instance;

    public static QXClientBehaviour Instance => m_Instance.Live() ?? CreateInstance();

    public static QXClientBehaviour CreateInstance()
    {
        var node = new Node("");
        m_Instance = node.Add<QXClientBehaviour>();
        node.Keep();
        return m_Instance;
    }

    /// <summary>Ends all tasks, if there are any.</summary>
    public static void Stop() => m_Instance.Live()?.StopTasks();
}
