namespace Quorvex.Game;

/// <summary>Knows when a task has its turn, and when it never will again.</summary>
/// <param name="owner">None for a task that is over.</param>
public abstract class GuideScheduler(GuideTask? owner)
{
    public static GuideScheduler Expired { get; } = new GuideSchedulerExpired();

    public GuideTask? Owner => owner;

    public static GuideScheduler Ready(GuideTask owner) => new GuideSchedulerReady(owner);

    public abstract bool IsReady();
    public abstract bool IsExpired();

    private sealed class GuideSchedulerReady(GuideTask owner) : GuideScheduler(owner)
    {
        public override bool IsReady() => true;
        public override bool IsExpired() => false;
    }

    private sealed class GuideSchedulerExpired() : GuideScheduler(null)
    {
        public override bool IsReady() => false;
        public override bool IsExpired() => true;
    }
}

/// <summary>By the calendar.</summary>
public sealed class GuideSchedulerDate(GuideTask owner, DateTimeRange range) : GuideScheduler(owner)
{
    public DateTimeRange dateRange => range;

    public override bool IsReady() => dateRange.Contains(Lookups.UtcNow);
    public override bool IsExpired() => dateRange.End is { } end ? Lookups.UtcNow >= end : dateRange.Start is null;
}
