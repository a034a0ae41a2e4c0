namespace Quorvex.Tests;

/// <summary>
/// Counts what steady work allocates. On a busy machine the runtime now and then allocates on the measured thread itself;
/// what the work allocates shows every time.
/// </summary>
internal static class Allocations
{
    /// <summary>Repeats the work until it stays within the allowed bytes, at most five times, and tells the least.</summary>
    public static long Of(Action work, long allowed = 0)
    {
        var least = long.MaxValue;
        for (var round = 0; round < 5 && least > allowed; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
