using System.Diagnostics;

namespace Server.Tests;

/// <summary>Real time for the time limits, and the server's date.</summary>
public sealed class ServerTime(ShiftedTime time) : ITimeSource
{
    public DateTime UtcNow => time.GetUtcNow().UtcDateTime;
    public double Real => (Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency) + Skipped;
    public double Skipped { get; set; }
}
