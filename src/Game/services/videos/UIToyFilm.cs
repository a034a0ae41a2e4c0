using System.Globalization;

namespace Quorvex.Game;

/// <summary>A film on the screen. It can be closed after a moment, and waits while the window is minimised.</summary>
public sealed class UIToyFilm : Component
{
    private const double CloseAfter = 3;

    /// <summary>Whoever stutters must not miss a scene.</summary>
    private const double LongestFrame = 0.1;

    [Slot] private ClipPlayer m_Play;
    [Slot] private CardFigure[] m_Actors;
    [Slot] private Label m_Time;
    [Slot] private Button m_Close;

    private double time;
    private bool isWaiting, hasEnded;

    /// <summary>The film is over. Tells whether it was watched to its end.</summary>
    public Signal<bool> Ended { get; } = new();

    public void Close() => End(isWatched: false);

    protected override void OnCreate() => m_Close.Node.Active = false;

    /// <summary>The actors bear their names.</summary>
    protected override void OnStart()
    {
        foreach (var actor in m_Actors)
            actor.Figure = actor.Node.Name;
    }

    protected override void OnAppPause(bool isPaused) => isWaiting = isPaused;

    /// <summary>In real time: a replay or a battle may have changed the pace of the game. Others hear of Escape before.</summary>
    protected override void OnLateFrame()
    {
        if (hasEnded || isWaiting)
            return;
        time += Math.Min(Clock.RealDelta, LongestFrame);
        var left = m_Play.Length() - time;
        m_Play.Sample(null, time);
        m_Time.Text = string.Format(CultureInfo.InvariantCulture, QXLocalization.Get(KSGlobalString.AD_REMAIN_TIME), Math.Ceiling(left));
        m_Close.Node.Active = time >= CloseAfter;
        if (left <= 0) End(isWatched: true);
        else if (Keys.Back && m_Close.Node.Active) Close();
    }

    /// <summary>The program may start anew in the middle of a film.</summary>
    protected override void OnDestroyed() => End(isWatched: false);

    private void End(bool isWatched)
    {
        if (hasEnded)
            return;
        hasEnded = true;
        Node.Destroy();
        Ended.Raise(isWatched);
    }
}
