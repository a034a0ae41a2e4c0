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

    private float accumTime;
    private int allowPendingTurns = KSGlobalDefine.GAME_ALLOW_PENDING_TURNS;
    private bool isBegun, isStalled;
    private double? deadline;

    /// <summary>By seat.</summary>
    public List<PlayerControl> Controls { get; } = [];
    public List<QXNPCAI> Computers { get; } = [];

    /// <summary>For the question whether to quit, and for the tutorial.</summary>
    public bool Pause { get; set; }

    /// <summary>From 0 to 1 between two frames, for smooth drawing.</summary>
    public float Fraction => sim.State == State.FINISH ? 1 : Math.Clamp(accumTime / FrameSeconds, 0, 1);

    /// <param name="scaledSeconds">Since the last call, at the speed of play.</param>
    /// <param name="realTime">Unscaled, by which a missing turn is waited for.</param>
    public ClockState Advance(float scaledSeconds, double realTime, bool connected)
    {
        if (!isBegun) Begin(realTime);
        if (sim.State == State.FINISH) return ClockState.Finished;
        if (this.deadline is { } deadline && turns.SyncActions && turns.PendingCount < allowPendingTurns)
            return !connected || realTime > deadline ? ClockState.Lost : isStalled ? ClockState.Stalled : ClockState.Running;
        this.deadline = null;
        if (Pause) return ClockState.Running;

        accumTime += live ? Math.Min(scaledSeconds, MaxSecondsOnce) : scaledSeconds;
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

    private bool IsFrameDue => accumTime > FrameSeconds || (live && turns.PendingCount > allowPendingTurns);
    private bool IsTurnDue => sim.Frame % KSGlobalDefine.GAME_TURN_FRAMES == 0;

    private void Begin(double realTime)
    {
        isBegun = true;
        if (!live) return;
        if (IsFrameDue) CatchUp();
        deadline = realTime + MaxWait;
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
        accumTime = Math.Max(0, accumTime - FrameSeconds);
    }

    // After each stall the match plays with a greater reserve of turns, so with more delay.
    private ClockState Stall(double realTime, bool connected)
    {
        allowPendingTurns = Math.Min(allowPendingTurns + 2, KSGlobalDefine.GAME_ALLOW_PENDING_MAX_TURNS);
        deadline = realTime + MaxWait;
        isStalled = true;
        // No more than a frame, and no less, or units would jump back in the picture.
        accumTime = FrameSeconds;
        return connected ? ClockState.Stalled : ClockState.Lost;
    }
}
