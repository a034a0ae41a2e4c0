namespace Quorvex.Game;

/// <summary>A tab of the page of leagues. What it shows is asked for at most once a minute.</summary>
public abstract class UILeagueTab : Component
{
    private const double RefreshPause = 60;

    private double lastRefresh = -RefreshPause;

    /// <summary>The next look at it asks anew, however short ago the last one was.</summary>
    public bool IsOutdated { get; set; }

    public void RefreshOncePerMinute()
    {
        if (!IsOutdated && Clock.Real - lastRefresh < RefreshPause)
            return;
        (lastRefresh, IsOutdated) = (Clock.Real, false);
        Refresh();
    }

    protected abstract void Refresh();
}
