using System.Diagnostics;

namespace Server.Tests;

/// <summary>Real time, which a test can skip where it would only wait for a time limit.</summary>
public sealed class ServerTime : ITimeSource
{
    public double Real => (Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency) + Skipped;
    public double Skipped { get; set; }
}
