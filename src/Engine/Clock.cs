using System.Diagnostics;

namespace Quorvex;

/// <summary>Where time comes from. Tests bring their own.</summary>
public interface ITimeSource
{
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

    /// <summary>Tells the date. It may be moved, so that timers of days can be tried.</summary>
    public static TimeProvider Calendar { get; internal set; } = TimeProvider.System;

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
        public double Real => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;
    }
}
