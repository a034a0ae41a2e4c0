/*
 * Drives a BattleClock with chosen amounts of time and checks how many frames the battle runs.
 * Alone, the clock depends on time only; in a live match it also needs turns, which Receive feeds
 * into the KSLSManager that Live attached to the same battle. One turn carries eight frames, and
 * the expected frame numbers rest on that.
 */
namespace Battle.Tests;

public sealed class BattleClockTests
{
    private const float Frame = KSGlobalDefine.GAME_FRAME_SECONDS;
    /// <summary>
    /// xUnit makes a new instance for each test case, so each starts with its own battle at frame
    /// 0.
    /// </summary>
    private readonly BattleSim sim = new TestBattle().Sim;

    public BattleClockTests() => sim.Begin();

    [Fact]
    public void Frames_run_once_more_than_their_time_has_passed()
    {
        var clock = new BattleClock(sim, new(KSLSManager.Mode.Single), live: false);
        clock.Advance(Frame, 0, true);
        // Exactly one frame's time runs nothing yet and leaves the fraction at 1. Half a frame
        // more makes 1.5: one frame runs and 0.5 remains.
        Assert.Equal((0, 1f), (sim.Frame, clock.Fraction));
        clock.Advance(Frame / 2, 0, true);
        Assert.Equal((1, 0.5f), (sim.Frame, clock.Fraction));
        clock.Pause = true;
        clock.Advance(10, 0, true);
        clock.Pause = false;
        clock.Advance(Frame * 20, 0, true);
        // The ten seconds under pause do not count: 0.5 + 20 frames of time run 20 more, 21 in
        // all.
        Assert.Equal(21, sim.Frame);
    }

    [Fact]
    public void A_live_match_stalls_without_turns_and_goes_on_with_a_greater_reserve()
    {
        var (turns, clock) = Live();
        Assert.Equal(ClockState.Running, clock.Advance(1, 0, true)); // the match has not begun: no sign yet
        Receive(turns, 2);
        for (var i = 0; i < 10; i++)
            clock.Advance(Frame * 2, i, true);
        // Time for 20 frames has passed, but two turns allow only 2 * 8 = 16.
        Assert.Equal((16, ClockState.Stalled), (sim.Frame, clock.Advance(1, 12, true)));
        Assert.Equal(1, clock.Fraction); // nothing jumps back
        // Three turns do not end the stall; the fourth does.
        Receive(turns, 3);
        Assert.Equal(ClockState.Stalled, clock.Advance(Frame, 13, true));
        Receive(turns, 1);
        Assert.Equal(ClockState.Running, clock.Advance(Frame, 14, true));
        Assert.Equal(17, sim.Frame);
        // More turns wait than the reserve holds: they are played at once.
        Receive(turns, 4);
        clock.Advance(0, 15, true);
        // One of the four turns was taken on going on, so 3 + 4 = 7 wait. Three are played without
        // any time passing, which leaves 4 and adds 24 frames to 17.
        Assert.Equal((4, 41), (turns.PendingCount, sim.Frame));
    }

    [Theory]
    [InlineData(10, true, ClockState.Stalled)]
    [InlineData(10.1, true, ClockState.Lost)]
    [InlineData(1, false, ClockState.Lost)]
    public void A_stall_ends_the_match_after_ten_seconds_or_without_a_connection(double later, bool connected, ClockState state)
    {
        var (turns, clock) = Live();
        Receive(turns, 2);
        // The time stays at 100 throughout the loop, so the stall counts from there. Ten seconds
        // are still allowed, 10.1 are too many.
        for (var i = 0; i < 10; i++)
            clock.Advance(Frame * 2, 100, true);
        Assert.Equal(state, clock.Advance(Frame, 100 + later, connected));
    }

    [Fact]
    public void A_match_under_way_is_caught_up_with_unseen()
    {
        var (turns, clock) = Live();
        var view = new CountingView();
        sim.View = view;
        Receive(turns, 400);
        clock.Controls.Add(new(sim, default, true));
        Assert.Equal(ClockState.Running, clock.Advance(0, 0, true));
        // Of 400 turns 398 are gone at once, yet the view was told of no single frame, only to
        // rebuild once.
        Assert.Equal((2, 0, 1), (turns.PendingCount, view.Frames, view.Rebuilt));
        clock.Advance(Frame * 2, 0, true);
        Assert.Equal((397 * 8 + 2, 1), (sim.Frame, view.Frames));
    }

    private (KSLSManager Turns, BattleClock Clock) Live()
    {
        // The turns must be attached to the battle that the clock drives, because their actions
        // run there.
        var turns = new KSLSManager(KSLSManager.Mode.Multiple);
        turns.Attach(sim);
        return (turns, new(sim, turns, live: true));
    }

    /// <summary>
    /// Empty turns are enough to let frames run, and they change nothing else in the battle.
    /// </summary>
    private static void Receive(KSLSManager turns, int count) =>
        turns.RecvMultiAction(new(0, [.. Enumerable.Repeat(KSLSActionList.Empty, count)]));

    private sealed class CountingView : IBattleView
    {
        public int Frames { get; private set; }
        public int Rebuilt { get; private set; }
        public void FrameDone() => Frames++;
        public void Rebuild(BattleSim s) => Rebuilt++;
    }
}
