using System.Diagnostics;

namespace Server.Tests;

/// <summary>Real time, which a test can skip where it would only wait for a time limit.</summary>
public sealed class ServerTime : ITimeSource
{
    private readonly Stopwatch watch = Stopwatch.StartNew();

    public double Real => watch.Elapsed.TotalSeconds + Skipped;
    public double Skipped { get; set; }

    /// <summary>Time stands still meanwhile, however long it takes the machine.</summary>
    public void Hold(Action action)
    {
        watch.Stop();
        action();
        watch.Start();
    }
}
