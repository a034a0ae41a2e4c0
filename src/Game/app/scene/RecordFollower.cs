namespace Quorvex.Game;

/// <summary>Has its screen shown anew when records have changed. All it costs while they do not is one comparison a frame.</summary>
public sealed class RecordFollower : Component
{
    private Action? refresh;
    private int seen = -1;

    /// <summary>A module fills its screens while it loads, so nothing follows before it is loaded.</summary>
    protected override void OnFrame()
    {
        if (CoreObjectProxyManager.Instance.Changes == seen || QXModuleManager.IsLoading)
            return;
        try
        {
            refresh?.Invoke();
        }
        finally
        {
            // Only now: what a screen writes itself is no news to it.
            seen = CoreObjectProxyManager.Instance.Changes;
        }
    }

    internal void Begin(Action refresh) => this.refresh = refresh;
}

public static class RecordFollowerExtensions
{
    /// <summary>
    /// Keeps a screen like the records: refreshes it in its first frame, and once in the first frame in which it is active after
    /// any record has changed. It only shows; it neither asks the server nor forgets what the player has chosen.
    /// </summary>
    public static void Follow(this Component screen, Action refresh) => screen.Node.Add<RecordFollower>().Begin(refresh);
}
