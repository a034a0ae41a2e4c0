namespace Quorvex.Battle;

/// <summary>Stalled: the next turn is missing. Lost: it has been for too long, or the connection is gone.</summary>
public enum ClockState { Running, Stalled, Lost, Finished }

/// <summary>Decides when frames run, and works the players after each.</summary>
public sealed class BattleClock(BattleSim sim, KSLSManager turns, bool live)
{
    /// <summary>By seat.</summary>
    public List<PlayerControl> Controls { get; } = [];
    public List<QXNPCAI> Computers { get; } = [];

    /// <summary>For the question whether to quit, and for the tutorial.</summary>
    public bool Pause { get; set; }

    /// <summary>From 0 to 1 between two frames, for smooth drawing.</summary>
    public float Fraction => throw new NotImplementedException("B turns");

    /// <param name="scaledSeconds">Since the last call, at the speed of play.</param>
    /// <param name="realTime">Unscaled, by which a missing turn is waited for.</param>
    public ClockState Advance(float scaledSeconds, double realTime, bool connected) =>
        throw new NotImplementedException($"B turns {sim} {turns} {live}");
}
