namespace Quorvex.Battle;

/// <summary>
/// Queues the actions of this client and hands the battle its turns: offline the queue itself, online what the server
/// confirmed.
/// </summary>
public sealed class KSLSManager(KSLSManager.Mode mode) : IActionSink
{
    public enum Mode { Single, Multiple }

    /// <summary>Takes the queued actions of an online match to the server.</summary>
    public Action<KSLSActionList> OnSend { get; set; } = _ => { };

    public Mode PlayMode { get; } = mode;

    /// <summary>Actions wait for their turn; otherwise they run when they come.</summary>
    public bool SyncActions { get; set; } = true;

    /// <summary>Spectators and replays queue nothing.</summary>
    public bool BlockEvents { get; set; }

    /// <summary>The last turn confirmed and the last one run; -1 before the first.</summary>
    public int SLSTurn => throw new NotImplementedException("B turns");
    public int CLSTurn => throw new NotImplementedException("B turns");
    public int PendingCount => SLSTurn - CLSTurn;

    /// <summary>Becomes the outbox of the battle, and runs its turns.</summary>
    public void Attach(BattleSim sim) => throw new NotImplementedException("B turns");

    /// <summary>Runs the next turn, or gives false while it is not there yet.</summary>
    public bool LockStepTurn() => throw new NotImplementedException("B turns");
    public void Add(KSLSAction action) => throw new NotImplementedException("B turns");

    /// <summary>Sends what was queued since the last frame.</summary>
    public void SendAction() => throw new NotImplementedException("B turns");
    public void ClearUserAction() => throw new NotImplementedException("B turns");
    public void RecvAction(KSLSActionList turn) => throw new NotImplementedException("B turns");
    public void RecvMultiAction(KSMultiLSActionList turns) => throw new NotImplementedException("B turns");
}
