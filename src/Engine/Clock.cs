using System.Diagnostics;

namespace Quorvex;

/// <summary>Where time comes from. Tests bring their own.</summary>
public interface ITimeSource
{
    DateTime UtcNow { get; }

    /// <summary>Seconds since some start; never goes back.</summary>
    double Real { get; }
}

/// <summary>The time that everything reads.</summary>
public static class Clock
{
    /// <summary>Longer hitches do not count as game time, or one would delay a live battle for good.</summary>
    private const double LongestFrame = 1 / 3.0;

    private static ITimeSource source = new SystemTime();
    private static double start, last;

    public static DateTime UtcNow => source.UtcNow + Offset;

    /// <summary>Shifts <see cref="UtcNow"/>, so that timers of days can be tried.</summary>
    public static TimeSpan Offset { get; set; }

    /// <summary>Seconds since the start, never scaled or paused; moves within a frame.</summary>
    public static double Real => source.Real - start;

    /// <summary>Real seconds since the last frame.</summary>
    public static double RealDelta { get; private set; }

    /// <summary>Game seconds since the last frame.</summary>
    public static double Delta { get; private set; }

    /// <summary>Game time: the sum of all <see cref="Delta"/>.</summary>
    public static double Now { get; private set; }

    /// <summary>Game seconds in a real one.</summary>
    public static double Scale { get; set; } = 1;

    public static long Frame { get; private set; }

    internal static void Start(ITimeSource from)
    {
        source = from;
        start = from.Real;
        (last, RealDelta, Delta, Now, Scale, Frame) = (0, 0, 0, 0, 1, 0);
    }

    internal static void NextFrame()
    {
        var now = Real;
        RealDelta = now - last;
        last = now;
        Delta = Math.Min(RealDelta, LongestFrame) * Math.Max(0, Scale);
        Now += Delta;
        Frame++;
    }

    internal sealed class SystemTime : ITimeSource
    {
        public DateTime UtcNow => DateTime.UtcNow;
        public double Real => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;
    }
}
