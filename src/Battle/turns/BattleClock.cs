namespace Quorvex.Battle;

/// <summary>Stalled: the next turn is missing. Lost: it has been for too long, or the connection is gone.</summary>
public enum ClockState { Running, Stalled, Lost, Finished }

/// <summary>Decides when frames run, and works the players after each.</summary>
/// <param name="live">The turns come from a server while the match goes on.</param>
public sealed class BattleClock(BattleSim sim, KSLSManager turns, bool live)
{
    private const float FrameSeconds = KSGlobalDefine.GAME_FRAME_SECONDS;
    private const double MaxWait = 10;

    // A longer hitch is made up for by the turns that pile up meanwhile. Played as time, it would use up the reserve.
    private const float MaxSecondsOnce = 1 / 3f;

    private float _accumTime;
    private int _allowPendingTurns = KSGlobalDefine.GAME_ALLOW_PENDING_TURNS;
    private bool _isBegun, _isStalled;
    private double? _deadline;

    /// <summary>By seat.</summary>
    public List<PlayerControl> Controls { get; } = [];
    public List<QXNPCAI> Computers { get; } = [];

    /// <summary>For the question whether to quit, and for the tutorial.</summary>
    public bool Pause { get; set; }

    /// <summary>From 0 to 1 between two frames, for smooth drawing.</summary>
    public float Fraction => sim.State == State.FINISH ? 1 : Math.Clamp(_accumTime / FrameSeconds, 0, 1);

    /// <param name="scaledSeconds">Since the last call, at the speed of play.</param>
    /// <param name="realTime">Unscaled, by which a missing turn is waited for.</param>
    public ClockState Advance(float scaledSeconds, double realTime, bool connected)
    {
        if (!_isBegun) Begin(realTime);
        if (sim.State == State.FINISH) return ClockState.Finished;
        if (_deadline is { } deadline && turns.SyncActions && turns.PendingCount < _allowPendingTurns)
            return !connected || realTime > deadline ? ClockState.Lost : _isStalled ? ClockState.Stalled : ClockState.Running;
        _deadline = null;
        if (Pause) return ClockState.Running;

        _accumTime += live ? Math.Min(scaledSeconds, MaxSecondsOnce) : scaledSeconds;
        while (IsFrameDue)
        {
            if (!IsTurnDue) turns.SendAction();
            else if (!turns.LockStepTurn()) return Stall(realTime, connected);
            Step();
            if (sim.State == State.FINISH) return ClockState.Finished;
            foreach (var control in Controls)
                control.Work();
            foreach (var computer in Computers)
                computer.Work();
        }
        return ClockState.Running;
    }

    private bool IsFrameDue => _accumTime > FrameSeconds || (live && turns.PendingCount > _allowPendingTurns);
    private bool IsTurnDue => sim.Frame % KSGlobalDefine.GAME_TURN_FRAMES == 0;

    private void Begin(double realTime)
    {
        _isBegun = true;
        if (!live) return;
        if (IsFrameDue) CatchUp();
        _deadline = realTime + MaxWait;
    }

    /// <summary>Runs what has been missed of a match under way, unseen and without taking part.</summary>
    private void CatchUp()
    {
        var (view, blocked) = (sim.View, turns.BlockEvents);
        (sim.View, turns.BlockEvents) = (BattleView.None, true);
        while (sim.State != State.FINISH && IsFrameDue)
            if (!IsTurnDue || turns.LockStepTurn())
                Step();
        (sim.View, turns.BlockEvents) = (view, blocked);
        view.Rebuild(sim);
    }

    private void Step()
    {
        sim.Step();
        _accumTime = Math.Max(0, _accumTime - FrameSeconds);
    }

    // After each stall the match plays with a greater reserve of turns, so with more delay.
    private ClockState Stall(double realTime, bool connected)
    {
        _allowPendingTurns = Math.Min(_allowPendingTurns + 2, KSGlobalDefine.GAME_ALLOW_PENDING_MAX_TURNS);
        _deadline = realTime + MaxWait;
        _isStalled = true;
        // No more than a frame, and no less, or units would jump back in the picture.
        _accumTime = FrameSeconds;
        return connected ? ClockState.Stalled : ClockState.Lost;
    }
}
