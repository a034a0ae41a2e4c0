namespace Quorvex.Battle;

/// <summary>
/// Queues the actions of this client and hands the battle its turns. Online those are what the server confirmed; offline
/// the queue confirms itself, and a turn runs two turns later, so that a battle feels the same everywhere.
/// </summary>
public sealed class KSLSManager(KSLSManager.Mode mode) : IActionSink
{
    public enum Mode { Single, Multiple }

    private readonly int delay = mode == Mode.Single ? 2 : 0;
    private readonly List<KSLSAction> ToSendActions = new(4);
    private readonly List<KSLSActionList> ConfirmedActions = new(1440);
    private BattleSim? sim;
    private int LSIndex;

    /// <summary>Takes the queued actions of an online match to the server.</summary>
    public Action<KSLSActionList> OnSend { get; set; } = _ => { };

    public Mode PlayMode { get; } = mode;

    /// <summary>Actions wait for their turn; otherwise they run when they come.</summary>
    public bool SyncActions { get; set; } = true;

    /// <summary>Spectators and replays queue nothing.</summary>
    public bool BlockEvents { get; set; }

    /// <summary>The last turn confirmed and the last one run; -1 before the first.</summary>
    public int SLSTurn => ConfirmedActions.Count - 1;
    public int CLSTurn { get; private set; } = -1;
    public int PendingCount => SLSTurn - CLSTurn;

    /// <summary>Becomes the outbox of the battle, and runs its turns.</summary>
    public void Attach(BattleSim sim)
    {
        this.sim = sim;
        sim.Outbox = this;
    }

    /// <summary>Runs the next turn, or gives false while it is not there yet.</summary>
    public bool LockStepTurn()
    {
        if (PlayMode == Mode.Multiple && SyncActions && CLSTurn >= SLSTurn) return false;
        CLSTurn++;
        var turn = CLSTurn - delay;
        if (turn >= 0 && turn <= SLSTurn) Run(ConfirmedActions[turn]);
        SendAction();
        return true;
    }

    public void Add(KSLSAction action)
    {
        if (BlockEvents) return;
        if (PlayMode == Mode.Single && !SyncActions)
        {
            Run(new([action]));
            return;
        }
        ToSendActions.Add(action);
        if (!SyncActions) SendAction();
    }

    /// <summary>Sends what was queued since the last frame. Offline it makes a turn of it, one for each that has run.</summary>
    public void SendAction()
    {
        if (PlayMode == Mode.Single)
        {
            if (SLSTurn < CLSTurn) ConfirmedActions.Add(TakeQueued());
        }
        else if (!BlockEvents && ToSendActions.Count > 0)
        {
            for (var i = 0; i < Math.Min(ToSendActions.Count, KSLSActionList.MaxStored); i++)
                ToSendActions[i] = ToSendActions[i].Transform(LSIndex++);
            OnSend(TakeQueued());
        }
    }

    /// <summary>Drops what players queued. That a core fell and that the match is over is still told.</summary>
    public void ClearUserAction() =>
        ToSendActions.RemoveAll(action => action.ActionType is not (KSLSAction.CoreDeath or KSLSAction.MatchOver));

    public void RecvAction(KSLSActionList turn)
    {
        if (PlayMode == Mode.Single) sim?.LogError("KSLSSingleState.ReceiveAction: Should not been here");
        else if (!SyncActions) Run(turn);
        else
        {
            if (SLSTurn < CLSTurn) sim?.LogError($"CLSTurn({CLSTurn}) > SLSTurn({SLSTurn})");
            ConfirmedActions.Add(turn);
        }
    }

    public void RecvMultiAction(KSMultiLSActionList turns)
    {
        foreach (var turn in turns.MultiActionList)
            RecvAction(turn);
    }

    /// <summary>The turns that have run, as an online match or a replay runs them.</summary>
    public List<KSLSActionList> TurnsRun() =>
        [.. Enumerable.Repeat(KSLSActionList.Empty, delay).Concat(ConfirmedActions).Take(CLSTurn + 1)];

    private void Run(KSLSActionList turn) => sim?.RunTurn(turn);

    private KSLSActionList TakeQueued()
    {
        var count = Math.Min(ToSendActions.Count, KSLSActionList.MaxStored);
        if (count == 0) return KSLSActionList.Empty;
        var taken = ToSendActions.GetRange(0, count);
        ToSendActions.RemoveRange(0, count);
        return new(taken);
    }
}
