namespace Quorvex.Game;

/// <summary>
/// Runs a script of statements. It posts tasks, and each has its turn as soon as its schedule says so, one at a time and in the
/// order in which they were posted.
/// </summary>
public sealed class UIGuideMachine : UIGuide
{
    /// <summary>Tasks that wait for their day are asked no more often.</summary>
    private static readonly Seconds Pause = new(1);

    [Slot(Optional = true)] private GuideStatement? EntryPoint;

    private readonly LinkedList<GuideScheduler> m_Schedules = new();
    private GuideScheduler? current;

    [Only] public static UIGuideMachine? Instance { get; private set; }

    /// <summary>That of the task that runs now.</summary>
    public static GuideScheduler? currentScheduler => Instance?.current;

    public override void Run() => RunInternal(EntryPoint);

    public void RunInternal(GuideStatement? script)
    {
        if (script?.GetExecution() is { } execution)
            StartTask(DoGuide(execution));
    }

    /// <summary>Runs a task at once, if it is its time: it answers to what the player has just done.</summary>
    public void Answer(GuideTask task)
    {
        if (task.GetScheduler().IsReady())
            StartTask(RunTask(task));
    }

    /// <summary>Ends whatever runs. What has been posted waits for the next run.</summary>
    public override void Stop()
    {
        StopTasks();
        current = null;
        if (UIGuideWindow.Instance is { isShown: true } window)
            window.Close();
    }

    public void PostScheduler(GuideScheduler scheduler)
    {
        if (!scheduler.IsExpired())
            m_Schedules.AddLast(scheduler);
    }

    /// <summary>
    /// Covers the lobby, so that only what a guide lifts can be touched. It waits until the player is done with what he has begun.
    /// </summary>
    internal static IEnumerator Cover()
    {
        if (UIGuideWindow.Instance is { isShown: true })
            yield break;
        while (true)
        {
            while (UILobby.Instance is { Leisure.IsThereForMore: false })
                yield return null;
            var window = UIGuideWindow.Instance ?? UIWindowManager.LoadWindow<UIGuideWindow>();
            window?.Show();
            var start = Clock.Real;
            yield return Introduce();
            yield return FadeOf(window);
            if (Engine.Current!.TouchedAt < start)
                yield break;
            // He has begun something in the same moment.
            window?.Close();
        }
    }

    internal static IEnumerator Uncover()
    {
        if (UIGuideWindow.Instance is not { isShown: true } window)
            yield break;
        window.Close();
        yield return FadeOf(window);
    }

    /// <summary>Goes with whatever a guide shows by itself.</summary>
    internal static TaskHandle? Introduce() => UILobby.Instance?.Leisure.Introduce();

    private static IEnumerator FadeOf(UIGuideWindow? window)
    {
        while (window is { isAnimating: true })
            yield return null;
    }

    private IEnumerator DoGuide(IEnumerator script)
    {
        yield return script;
        while (m_Schedules.Count > 0)
        {
            var isIdle = true;
            for (var node = m_Schedules.First; node is not null;)
            {
                // Noted first: what the task posts at the end has its turn in the next round.
                var (next, scheduler) = (node.Next, node.Value);
                if (scheduler.IsReady())
                {
                    isIdle = false;
                    while (UILobby.Instance is { Leisure.IsThere: false })
                        yield return null;
                    current = scheduler;
                    yield return RunTask(scheduler.Owner!);
                    current = null;
                    m_Schedules.Remove(node);
                }
                else if (scheduler.IsExpired())
                    m_Schedules.Remove(node);
                node = next;
            }
            yield return isIdle ? Pause : Uncover();
        }
    }

    private static IEnumerator RunTask(GuideTask task)
    {
        if (task.Statement?.GetExecution() is { } execution)
        {
            yield return task.BlockRaycast ? Cover() : Uncover();
            yield return execution;
        }
        task.OnFinished();
    }
}
