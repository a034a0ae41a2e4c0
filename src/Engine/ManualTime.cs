namespace Quorvex;

/// <summary>Time that moves only when told to.</summary>
public sealed class ManualTime : ITimeSource
{
    public DateTime UtcNow { get; set; } = new(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);
    public double Real { get; private set; }

    public void Advance(double seconds)
    {
        Real += seconds;
        UtcNow += TimeSpan.FromSeconds(seconds);
    }
}
