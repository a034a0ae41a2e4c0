using System.Diagnostics;

namespace Quorvex.Server;

/// <summary>Whether the player may have missed the answer to his last request of those that must not take effect twice.</summary>
public sealed class LastAnswer
{
    /// <summary>The client waits for 10 seconds.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(11);

    private Session? teller;
    private long told;

    /// <summary>True at first: the last server's end cut all connections.</summary>
    public bool IsLost { get; private set; } = true;

    public void Tell(Session by) => (teller, told, IsLost) = (by, Stopwatch.GetTimestamp(), false);

    /// <summary>This connection is gone.</summary>
    public void Lose(Session connection) => IsLost |= connection == teller && Stopwatch.GetElapsedTime(told) < Patience;
}
