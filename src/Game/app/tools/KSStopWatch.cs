/*
 * Measures a step by real time: Begin keeps the start, and End logs the milliseconds since then.
 */
namespace Quorvex.Game;

/// <summary>Logs how long a step took.</summary>
public readonly struct KSStopWatch
{
    private readonly string messageFormat;
    private readonly double startAt;

    /// <summary>
    /// The doubled braces leave {0:.#} in the text for End to fill.
    /// </summary>
    private KSStopWatch(string format) => (messageFormat, startAt) = ($"[StopWatch]{format} cost {{0:.#}} milliseconds", Clock.Real);

    public static KSStopWatch Begin(string format) => new(format);

    public void End() => Log.Warning(Text.Format(messageFormat, (Clock.Real - startAt) * 1000));
}
