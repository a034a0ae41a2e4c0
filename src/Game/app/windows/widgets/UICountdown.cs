namespace Quorvex.Game;

/// <summary>Counts down in the label on its node. It also runs while it is hidden, and ends with its window.</summary>
public sealed class UICountdown : Component
{
    private DelayedCall? clock;
    private Func<TimeSpan, string> format = null!;
    private Action? ended;

    /// <summary>When it is over, in UTC.</summary>
    public DateTime End { get; private set; }

    public bool IsRunning => clock is { IsPending: true };

    /// <summary>Begins anew, whatever it counted before.</summary>
    /// <param name="endUtc">A time that has passed ends it at once.</param>
    /// <param name="ended">Runs once, after the last second.</param>
    /// <param name="format">Makes the text; without it the two largest units are shown.</param>
    public void Run(DateTime endUtc, Action? ended = null, Func<TimeSpan, string>? format = null)
    {
        Stop();
        (End, this.ended, this.format) = (endUtc, ended, format ?? (static left => KSGameTools.TimeSpan2String(left)));
        clock = Call(1, Tick, every: 1);
        Tick();
    }

    public void Stop() => clock?.Cancel();

    private void Tick()
    {
        var left = End - Lookups.UtcNow;
        if (left > TimeSpan.Zero)
        {
            Node.Get<Label>()?.Text = format(left);
            return;
        }
        Stop();
        ended?.Invoke();
    }
}
