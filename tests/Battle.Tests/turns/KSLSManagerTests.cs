/*
 * Runs a KSLSManager by hand, turn by turn, and reads from the view which actions have run and
 * from OnSend which were sent. Offline, an added action waits some turns and then runs by itself.
 * Online it only goes out through SendAction, and what runs is what comes back through RecvAction
 * or RecvMultiAction, one turn for each LockStepTurn.
 */
namespace Battle.Tests;

/// <summary>Emotes stand for all actions: the view tells when each runs.</summary>
public sealed class KSLSManagerTests
{
    [Fact]
    public void Offline_an_action_runs_with_the_delay_of_an_online_one()
    {
        var (turns, ran) = Create(KSLSManager.Mode.Single);
        for (var frame = 0; frame < 40; frame++)
        {
            // Turns fall on frames 0, 8, 16, 24 and 32; the frames between them send what was
            // added.
            if (frame % 8 == 0) turns.LockStepTurn();
            else turns.SendAction();
            // On frame 8 the turn has already run when the emote is added. So 3 and 7 run together
            // at frame 24, but 8 only at frame 32, which gives the counts 0, 0, 0, 2, 1.
            if (frame is 3 or 7 or 8) turns.Add(Emote(frame));
            if (frame is 23 or 31) Assert.Equal(frame == 23 ? [] : [3, 7], ran);
            Assert.Equal(0, turns.PendingCount);
        }
        Assert.Equal([3, 7, 8], ran);
        Assert.Equal([0, 0, 0, 2, 1], turns.TurnsRun().Select(turn => turn.Count));
    }

    [Fact]
    public void Online_a_turn_runs_when_the_server_confirmed_it()
    {
        var (turns, ran) = Create(KSLSManager.Mode.Multiple);
        // With no turn received there is nothing to run, and the caller learns it from false.
        Assert.False(turns.LockStepTurn());
        turns.RecvMultiAction(new(1, [Turn(1), KSLSActionList.Empty]));
        turns.RecvAction(Turn(2));
        Assert.Equal(3, turns.PendingCount);
        Assert.True(turns.LockStepTurn() && turns.LockStepTurn() && turns.LockStepTurn());
        Assert.False(turns.LockStepTurn());
        Assert.Equal([1, 2], ran);

        // Without syncing, a turn step succeeds though none is waiting, and a received action runs
        // at once.
        turns.SyncActions = false;
        Assert.True(turns.LockStepTurn());
        turns.RecvAction(Turn(3));
        Assert.Equal([1, 2, 3], ran);
    }

    [Fact]
    public void Online_actions_go_to_the_server_numbered_and_no_more_at_once_than_a_record_holds()
    {
        var (turns, ran) = Create(KSLSManager.Mode.Multiple);
        var sent = new List<KSLSActionList>();
        turns.OnSend = sent.Add;
        // With nothing added, OnSend is not called, or a third list would show up below.
        turns.SendAction();
        for (var i = 0; i < 130; i++)
            turns.Add(Emote(i));
        turns.SendAction();
        turns.SendAction();
        Assert.Equal([127, 3], sent.Select(list => list.Count));
        // Numbers run on from one list to the next: the third action of the second list is 127 + 2
        // = 129.
        Assert.True(sent[1][2].TryRestore(129, out var last));
        Assert.Equal(Emote(129), last);
        // Sending runs nothing here; the actions would first have to come back from the server.
        Assert.Empty(ran);

        // An action added while events are blocked is dropped, not held back: nothing is sent
        // after the block ends.
        turns.BlockEvents = true;
        turns.Add(Emote(1));
        turns.BlockEvents = false;
        turns.SendAction();
        Assert.Equal(2, sent.Count);
    }

    [Fact]
    public void At_the_end_only_fallen_cores_and_the_end_itself_are_told()
    {
        var (turns, _) = Create(KSLSManager.Mode.Multiple);
        KSLSActionList sent = default;
        turns.OnSend = list => sent = list;
        var core = new KSLSAction { ActionType = KSLSAction.CoreDeath, Caster = 7 };
        turns.Add(Emote(1));
        turns.Add(core);
        turns.Add(KSMatchOverAction.Create());
        // The emote is removed before sending and uses up no number, so the fallen core gets 0 and
        // the end 1.
        turns.ClearUserAction();
        turns.SendAction();
        Assert.Equal([core.Transform(0), KSMatchOverAction.Create().Transform(1)], Enumerable.Range(0, sent.Count).Select(i => sent[i]));
    }

    /// <summary>
    /// Hands out the view's own list, so it fills as actions run later.
    /// </summary>
    private static (KSLSManager Turns, List<int> Ran) Create(KSLSManager.Mode mode)
    {
        var (turns, view) = (new KSLSManager(mode), new EmoteView());
        var battle = new TestBattle();
        battle.Sim.View = view;
        turns.Attach(battle.Sim);
        return (turns, view.Shown);
    }

    private static KSLSAction Emote(int id) => KSEmoteAction.Create(default, id, KSEmoteAction.EmoteClass.Emoji);
    private static KSLSActionList Turn(int id) => new([Emote(id)]);

    private sealed class EmoteView : IBattleView
    {
        public List<int> Shown { get; } = [];
        public void Emote(int seat, int id) => Shown.Add(id);
    }
}
